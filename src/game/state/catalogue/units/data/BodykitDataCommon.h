#pragma once
#include "game/state/catalogue/units/data/EntityDataCommon.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

namespace Novaru::Core::UnitsData::Common {

/// A pattern or decal that changes a unit's parameters, as the options describe it.
struct BodykitDataCommon : EntityDataCommon {
    explicit BodykitDataCommon(const JsonPrefs& bodykit);

    double Lifetime;  // of the rent, in hours
    ParameterTable Parameters;
    std::vector<Prices::Common::Price> PricesToGroups;  // the first is for the units of group 1
    std::string Description;
};

/// A camouflage pattern.
struct PatternDataCommon : BodykitDataCommon {
    using BodykitDataCommon::BodykitDataCommon;
};

/// A decal; a soldier's decal is the weapon.
struct DecalDataCommon : BodykitDataCommon {
    using BodykitDataCommon::BodykitDataCommon;
};

}  // namespace Novaru::Core::UnitsData::Common
