#pragma once
#include <string>

#include "engine/core/Enum.h"

namespace Novaru::Global::Messages {

/// The player leaves the tutorial battle; the next hangar starts like the run's first.
struct BattleTutorialLeftMessage {};

/// The hangar's tutorials are set up.
struct TutorialsInitializedMessage {};

/// A step of the tutorial is done; the index is that after the step.
struct TutorialIndexChangedMessage {
    int TutorialIndex;
};

/// All tutorials were finished at once.
struct HangarTutorialSkippedMessage {};

/// The camouflage of the tutorial was bought.
struct TutorialCamouflageBoughtMessage {};

/// The module of the tutorial was bought.
struct TutorialModuleBoughtMessage {};

/// The player has entered a name, or put that off.
struct ChangeNick {
    NAMED_ENUM_MEMBER(ActionType, int, NicknameChanged, NicknameRejected)

    ActionType ChangeNicknameActionType;
    std::string NewNickname;
};

}  // namespace Novaru::Global::Messages
