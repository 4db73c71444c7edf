/*
 * Reads the delivery bands with their speedup prices, and the five modules, each from an object
 * under its own key.
 */
#include "game/state/catalogue/units/data/UnitModuleInfos.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

using namespace Engine;

namespace {

ModuleDataCommon ReadModule(const JsonPrefs& modules, std::string_view key) {
    // The module is built inside ReadAt, so an error such as a 'prices' that is no list arises
    // there, where the key is at hand.
    return ReadAt(key, [&] { return ModuleDataCommon(modules.ValueObjectDict(key)); });
}

}  // namespace

UnitModuleInfos::UnitModuleInfos(const JsonPrefs& modules)
    : SpeedupPrices(GetValues<float>(modules, "speedupPrices")),
      InventionTime(GetValues<float>(modules, "inventionTime")),
      Cannon(ReadModule(modules, "cannonInfo")),
      Reloader(ReadModule(modules, "reloaderInfo")),
      Armor(ReadModule(modules, "armorInfo")),
      Engine(ReadModule(modules, "engineInfo")),
      Tracks(ReadModule(modules, "tracksInfo")) {}

}  // namespace Novaru::Core::UnitsData::Common
