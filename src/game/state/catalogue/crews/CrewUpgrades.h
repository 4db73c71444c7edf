#pragma once
#include <map>

#include "game/common/time/TimeStamps.h"
#include "game/state/catalogue/crews/CrewKey.h"

namespace Novaru::Core::Crews {

/// A crew that the player owns: its level, the one on its way, and the end of its service.
struct CrewUpgrades {
    int CrewId = 0;
    int UnitId = 0;
    int Level = 1;
    int AwaitedLevel = 0;
    UnixTimeStamp LevelUpTime{};  // 0 while no level is on its way
    UnixTimeStamp DeathTime{};    // 0 for a crew that serves for ever

    CrewKey Key() const { return {UnitId, CrewId}; }
    bool IsTemporary() const { return DeathTime.seconds > 0; }
};

using CrewUpgradesTable = std::map<CrewKey, CrewUpgrades>;

}  // namespace Novaru::Core::Crews
