/*
 * Reads an owned crew from its profile record and prices the rest of a running level delivery. The
 * remaining time is the delivery's end minus the server's clock, in seconds; the price query turns
 * it into minutes and passes them to the static overload, which takes its tables from the current
 * crews' data.
 */
#include "game/state/catalogue/crews/CrewUpgrades.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/common/prices/CrewPrices.h"
#include "game/common/prices/Price.h"
#include "game/state/config/ServerClock.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/profile/IProfileCrews.h"

namespace Novaru::Core::Crews {

using CollectionExtensions::Extract;

std::optional<CrewUpgrades> CrewUpgrades::FromJson(const engine::Json& record) {
    // Starts at the empty id, not at the struct's default 0, so that a record without a tank gets
    // the key of a crew that serves all units.
    CrewUpgrades crew{.UnitId = CrewKey::EMPTY_ID};
    engine::Json decorations = engine::Json::Array();
    bool isComplete = Extract(record, "crewId", crew.CrewId);
    isComplete &= Extract(record, "level", crew.Level);
    isComplete &= Extract(record, "awaitedLevel", crew.AwaitedLevel);
    isComplete &= Extract(record, "levelUpTime", crew.LevelUpTime.seconds);
    // The decorations must be present as an array, but they are not kept in the result.
    isComplete &= Extract(record, "ownedDecorations", decorations) && decorations.IsArray();
    if (!isComplete) {
        Analysis::Log::Error("Error while parsing CrewUpgrades", true);
        return {};
    }
    // Both keys are optional: a null deathTime leaves 0, which marks a crew that serves for ever.
    if (!record["deathTime"].IsNull()) Extract(record, "deathTime", crew.DeathTime.seconds);
    if (!record["tankId"].IsNull()) Extract(record, "tankId", crew.UnitId);
    return crew;
}

float CrewUpgrades::LevelUpDeliveryRemainingTimeInSecondsFloat() const {
    return float(LevelUpTime - ServerClock::CurrentTimeStamp());
}

int CrewUpgrades::LevelUpDeliveryRemainingTimeInSecondsCeilingInt() const {
    // Rounds up, so 0.2 seconds left still count as 1.
    return engine::CeilToInt(LevelUpDeliveryRemainingTimeInSecondsFloat());
}

Prices::Common::Price CrewUpgrades::GetQuickDeliveryPrice() const {
    constexpr float MINUTE = 60;
    return {GetQuickDeliveryPrice(LevelUpDeliveryRemainingTimeInSecondsFloat() / MINUTE),
            Prices::Common::PriceCurrency::Gold};
}

int CrewUpgrades::GetQuickDeliveryPrice(float minutes) {
    const Engine::CrewsGroup* crews = IProfileCrews::Current ? IProfileCrews::Current->Data() : nullptr;
    return crews ? CrewPrices::OfQuickDelivery(crews->InventionTimes, crews->SpeedupPrices, minutes) : 0;
}

}  // namespace Novaru::Core::Crews
