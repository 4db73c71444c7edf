#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The game's account with Mail.ru, and how a profile's save is tried again there.
class MailruGCGroup : public GameDataItemOf<MailruGCGroup> {
public:
    MailruGCGroup() : GameDataItemOf("MailruGC") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::string AppId;
    std::string Server;
    std::string LinkToInstaller;
    int CountOfCycles = 3;
    int CountOfTryInCycle = 6;
    float WaitingTimeInCycle = 6;  // seconds before each try of the first cycle
    float MultipleRatio = 1.5f;    // by which each cycle waits longer
};

}  // namespace Novaru::Core::Engine
