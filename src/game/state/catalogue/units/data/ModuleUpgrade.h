#pragma once
#include "engine/data/Json.h"
#include "game/state/catalogue/units/data/ModuleType.h"

namespace Novaru::Core::UnitsData::Common {

/// What one level of one module adds to a unit that has no module.
struct ModuleUpgrade {
    static ModuleUpgrade FromDictionary(const engine::Json& step);
    engine::Json ToDictionary() const;

    float primaryGain = 0;
    float secondaryGain = 0;
};

/// The key of a module's levels in a unit's record: "cannonUpgrades".
std::string UpgradesKeyOf(ModuleType module);

}  // namespace Novaru::Core::UnitsData::Common
