#pragma once
#include "engine/data/Json.h"
#include "game/state/catalogue/units/data/ModuleType.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

namespace Novaru::Core::UnitsData::Common {

/// Which parameters a module raises and what its levels cost, as the options describe it.
struct ModuleDataCommon {
    explicit ModuleDataCommon(const engine::Json& module);

    ModuleType Type;
    UnitParameter PrimaryParameter;
    UnitParameter SecondaryParameter;
    float PriceRatio;
    std::vector<float> Prices;
};

}  // namespace Novaru::Core::UnitsData::Common
