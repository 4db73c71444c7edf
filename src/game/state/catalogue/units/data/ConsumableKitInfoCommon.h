#pragma once
#include "game/state/catalogue/rewards/EntityCommon.h"
#include "game/state/catalogue/units/data/EntityDataCommon.h"

namespace Novaru::Core::ConsumableKits::Common {

/// Consumables that are sold together, as the options describe them.
struct ConsumableKitInfoCommon : UnitsData::Common::EntityDataCommon {
    explicit ConsumableKitInfoCommon(const JsonPrefs& kit);

    std::string Icon;
    std::string LocalizationKey;
    std::optional<std::vector<Entity::Common::EntityCommon>> Items;
};

}  // namespace Novaru::Core::ConsumableKits::Common
