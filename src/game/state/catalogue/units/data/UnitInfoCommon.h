/*
 * Declares a unit's description, which its constructor fills from the options, with the modules'
 * levels and their numbers stored side by side.
 */
#pragma once
#include "game/state/catalogue/units/data/EntityDataCommon.h"
#include "game/state/catalogue/units/data/ModuleUpgrade.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

namespace Novaru::Core::UnitsData::Common {

/// A unit's role in a battle.
NAMED_ENUM(UnitType, int, Light, Medium, Heavy, Killer)

/// A unit as the options describe it.
struct UnitInfoCommon : EntityDataCommon {
    explicit UnitInfoCommon(const JsonPrefs& unit);
    static std::vector<ModuleUpgrade> FillModuleUpgrades(const JsonPrefs& unit, std::string_view key);

    std::string vehicleName;
    std::string description;
    int vehicleGroup;
    bool isIgnoringCritHits;
    // The constructor leaves this default in place.
    bool isLoadedFromServer = true;
    UnitType tankType;
    ParameterTable baseParams;
    std::map<ModuleType, std::vector<ModuleUpgrade>> moduleUpgrades;
    // Taken from the list sizes at construction, so it does not follow later changes to
    // moduleUpgrades.
    std::map<ModuleType, int> moduleUpgradesMaxLevel;
};

}  // namespace Novaru::Core::UnitsData::Common
