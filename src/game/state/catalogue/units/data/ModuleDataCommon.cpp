/*
 * Reads one module's type, its two parameters and its prices from the options, and rejects a
 * record whose prices are not a list.
 */
#include "game/state/catalogue/units/data/ModuleDataCommon.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

using namespace Engine;

ModuleDataCommon::ModuleDataCommon(const engine::Json& module)
    : Type(GetRequired<ModuleType>(module, "type")),
      PrimaryParameter(GetRequired<UnitParameter>(module, "primaryParameter")),
      SecondaryParameter(GetRequired<UnitParameter>(module, "secondaryParameter")),
      PriceRatio(JsonPrefs(module).ValueFloat("priceRatio")),
      Prices(GetValues<float>(JsonPrefs(module), "prices")) {
    // This also stops a record without prices, while an empty list passes.
    if (!module["prices"].IsArray()) throw OptionsError("'prices' is no list");
}

}  // namespace Novaru::Core::UnitsData::Common
