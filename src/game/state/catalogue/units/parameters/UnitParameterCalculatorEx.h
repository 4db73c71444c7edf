#pragma once
#include "game/state/catalogue/units/TankModules.h"
#include "game/state/catalogue/units/VehicleInfo.h"

class Bodykit;

/// Operations on units' modules, on bodykits and on tables of parameters.
namespace Novaru::Core::UPC::UnitParameterCalculatorEx {

using UnitsData::Common::ModuleType;
using UnitsData::Common::ParameterTable;
using UnitsData::Common::UnitParameter;

/// Index 0 is level 1. None outside the unit's list.
const UnitsData::Common::ModuleUpgrade* ExGetModuleUpgrade(const VehicleInfo& info, ModuleType type, int index);

/// Calls `take` with each parameter that a module raises at this level, and its gain. Does not call it for a level that
/// the unit's list lacks, or for a module that TankModules does not have.
void ExForEachModuleGain(const VehicleInfo& info, ModuleType type, int level,
                         std::invocable<UnitParameter, float> auto take) {
    const auto* step = level >= 1 ? ExGetModuleUpgrade(info, type, level - 1) : nullptr;
    const TankModuleInfos::Module* module = TankModules::Find(type);
    if (!step || !module) return;
    if (module->primaryParameter != UnitParameter::None) take(module->primaryParameter, step->primaryGain);
    if (module->secondaryParameter != UnitParameter::None) take(module->secondaryParameter, step->secondaryGain);
}

/// 0 for a parameter that no bodykit changes.
float ExGetParameterValue(const Bodykit& bodykit, UnitParameter parameter);

/// "Armor: 150.0000; Speed: 7.5000;"
std::string ExToString(const ParameterTable& table, char separator);
/// The same parameters, with values that differ by less than a millionth.
bool ExEquals(const ParameterTable& first, const ParameterTable& second);

}  // namespace Novaru::Core::UPC::UnitParameterCalculatorEx
