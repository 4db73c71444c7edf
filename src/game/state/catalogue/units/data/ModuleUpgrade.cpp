/*
 * Converts one level's gains from and to JSON, and builds the key under which a module's levels
 * are stored.
 */
#include "game/state/catalogue/units/data/ModuleUpgrade.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

using engine::Json;

ModuleUpgrade ModuleUpgrade::FromDictionary(const Json& step) {
    const JsonPrefs prefs(step);
    // The values fill the members in their declared order, so primaryGain must stay the first
    // member.
    return {prefs.ValueFloat("primaryGain"), prefs.ValueFloat("secondaryGain")};
}

Json ModuleUpgrade::ToDictionary() const {
    return Json::Object({{"primaryGain", primaryGain}, {"secondaryGain", secondaryGain}});
}

std::string UpgradesKeyOf(ModuleType module) { return Engine::KeyOf(module) + "Upgrades"; }

}  // namespace Novaru::Core::UnitsData::Common
