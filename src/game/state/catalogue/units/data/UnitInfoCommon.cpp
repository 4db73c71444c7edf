/*
 * Builds a unit's description from the options: the shared item fields, its own fields, a table of
 * base parameters, and for each module its levels and their number. FillModuleUpgrades keeps no
 * state and also serves VehicleInfo, so both read the levels in the same way.
 */
#include "game/state/catalogue/units/data/UnitInfoCommon.h"

#include "game/common/math/HelpTools.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

namespace {

ParameterTable ReadBaseParameters(const JsonPrefs& unit) {
    using enum UnitParameter;
    // Every parameter except None gets an entry, so at() finds each of them.
    return {{Armor, unit.ValueFloat("baseArmor")},
            {Damage, unit.ValueFloat("baseDamage")},
            {Speed, unit.ValueFloat("baseSpeed")},
            {RoF, unit.ValueFloat("baseROF")},
            {RocketDamage, unit.ValueFloat("baseRocketDamage")},
            {IRCMRoF, unit.ValueFloat("baseIrcmRof")},
            {Magazine, float(unit.ValueInt("baseMagazine"))},
            {ReloadTime, unit.ValueFloat("baseReloadTime")},
            {TurretRotationSpeed, unit.ValueFloat("turretRotationSpeed")},
            {BulletSpeed, 0},  // the options have no keys for these two
            {FireRange, 0}};
}

}  // namespace

UnitInfoCommon::UnitInfoCommon(const JsonPrefs& unit)
    : EntityDataCommon(unit),
      vehicleName(unit.ValueString("tankName")),
      description(unit.ValueString("description")),
      vehicleGroup(unit.ValueInt("tankGroup")),
      isIgnoringCritHits(Engine::GetFlag(unit, "ignoringCritHits")),
      tankType(HelpTools::GetParsedEnumValue(unit.ValueString("tankType"), UnitType::Light, false, true)),
      baseParams(ReadBaseParameters(unit)) {
    for (ModuleType module : MODULE_TYPES) {
        // A module with an empty list still gets an entry in both maps, with maximum level 0;
        // three steps give maximum level 3.
        moduleUpgrades[module] = FillModuleUpgrades(unit, UpgradesKeyOf(module));
        moduleUpgradesMaxLevel[module] = int(moduleUpgrades[module].size());
    }
}

std::vector<ModuleUpgrade> UnitInfoCommon::FillModuleUpgrades(const JsonPrefs& unit, std::string_view key) {
    std::vector<ModuleUpgrade> steps;
    Engine::ForEachEntry(unit, key, [&](const engine::Json& step) {
        // Steps are appended in the order in which they are visited, and index 0 stands for level
        // 1.
        steps.push_back(ModuleUpgrade::FromDictionary(Engine::RequireObject(step)));
    });
    return steps;
}

}  // namespace Novaru::Core::UnitsData::Common
