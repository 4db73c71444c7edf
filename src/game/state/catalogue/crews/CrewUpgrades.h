#pragma once
#include <map>
#include <optional>

#include "game/common/time/TimeStamps.h"
#include "game/state/catalogue/crews/CrewKey.h"

namespace engine {
class Json;
}
namespace Novaru::Core::Prices::Common {
struct Price;
}

namespace Novaru::Core::Crews {

/// A crew that the player owns: its level, the one on its way, and the end of its service.
struct CrewUpgrades {
    int CrewId = 0;
    int UnitId = 0;
    int Level = 1;
    int AwaitedLevel = 0;
    GameTimeStamp LevelUpTime{};  // 0 while no level is on its way
    GameTimeStamp DeathTime{};    // 0 for a crew that serves for ever

    /// Reads a record of the profile's "Crews". Logs a record that lacks a required key, and returns none.
    static std::optional<CrewUpgrades> FromJson(const engine::Json& record);

    CrewKey Key() const { return {UnitId, CrewId}; }
    bool IsTemporary() const { return DeathTime.seconds > 0; }
    /// Positive while a level is on its way.
    float LevelUpDeliveryRemainingTimeInSecondsFloat() const;
    int LevelUpDeliveryRemainingTimeInSecondsCeilingInt() const;
    /// The gold that finishes the running training at once; 0 if none runs.
    Prices::Common::Price GetQuickDeliveryPrice() const;
    static int GetQuickDeliveryPrice(float minutes);
};

using CrewUpgradesTable = std::map<CrewKey, CrewUpgrades>;

}  // namespace Novaru::Core::Crews
