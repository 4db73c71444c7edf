#pragma once
#include <set>
#include <typeindex>

#include "engine/core/Ref.h"

namespace Novaru::Global::Messages {

/// The hangar's page switcher is ready, and so are the texts.
struct AfterLocalizationLoadMessage {};

/// The hangar has started; its features begin their work.
struct AfterHangarInitMessage {};

/// The queued windows may be shown now.
struct OnReadyToStartWindowsQueueMessage {};

/// Another second has passed. NovaruTimer sends the corrected Unix time, the hangar the seconds of this run.
struct HangarTimerTickMessage {
    std::int64_t LastTickInt;
};

/// A tutorial asks the elements of some types to switch themselves on or off.
struct ChangeElementStateRequestMessage {
    engine::Ref<engine::Object> Sender;
    std::set<std::type_index> Recipients;
    bool State;

    bool ForMe(std::type_index type) const { return Recipients.contains(type); }
};

/// Another game mode is chosen.
struct GameModeChangedMessage {};

/// The player is on the way into a battle.
struct WentToBattleMessage {};

/// The player is on the way into a battle as a member of a squad.
struct SquadWentToBattleMessage {};

}  // namespace Novaru::Global::Messages
