#include "game/state/catalogue/crews/CrewsExtensions.h"

#include "game/state/config/ServerClock.h"

namespace Novaru::Core::Crews::CrewsExtensions {

int GetActualLevel(const CrewUpgrades& upgrades) {
    const bool isReached =
        upgrades.LevelUpTime.seconds > 0 && upgrades.LevelUpTime <= ServerClock::CorrectedCurrentTimeStamp();
    return isReached ? upgrades.AwaitedLevel : upgrades.Level;
}

}  // namespace Novaru::Core::Crews::CrewsExtensions
