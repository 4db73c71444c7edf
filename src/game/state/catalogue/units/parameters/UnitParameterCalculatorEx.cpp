/*
 * Looks up single upgrade steps and bodykit gains, and prints and compares tables of parameters.
 * The functions keep no state and can be called in any order. ExForEachModuleGain in the header
 * builds on the step lookup and passes level - 1 as the index.
 */
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorEx.h"

#include "engine/text/Format.h"
#include "game/state/catalogue/items/Bodykit.h"

namespace Novaru::Core::UPC::UnitParameterCalculatorEx {

const UnitsData::Common::ModuleUpgrade* ExGetModuleUpgrade(const VehicleInfo& info, ModuleType type, int index) {
    const VehicleInfo::ModuleUpgrades& steps = info.UpgradesOf(type);
    // std::ssize is signed, so a negative index is compared as a negative number. With three
    // steps, index 2 yields the last one and index 3 yields null.
    return index >= 0 && index < std::ssize(steps) ? &steps[index] : nullptr;
}

float ExGetParameterValue(const Bodykit& bodykit, UnitParameter parameter) {
    switch (parameter) {
        case UnitParameter::Armor: return bodykit.armorGain;
        case UnitParameter::Damage: return bodykit.damageGain;
        case UnitParameter::Speed: return bodykit.speedGain;
        case UnitParameter::RoF: return bodykit.rofGain;
        case UnitParameter::RocketDamage: return bodykit.rocketDamageGain;
        case UnitParameter::IRCMRoF: return bodykit.ircmRofGain;
        case UnitParameter::Magazine: return bodykit.magazineGain;
        case UnitParameter::ReloadTime: return bodykit.reloadGain;
        default: return 0;
    }
}

std::string ExToString(const ParameterTable& table, char separator) {
    const auto write = [](const auto& entry) { return engine::Format("{0}: {1:0.0000};", entry.first, entry.second); };
    return engine::Join(table | std::views::transform(write), std::string(1, separator));
}

bool ExEquals(const ParameterTable& first, const ParameterTable& second) {
    // Entries are compared in pairs in the tables' own order, and tables of different lengths are
    // unequal.
    return std::ranges::equal(first, second, [](const auto& left, const auto& right) {
        return left.first == right.first && engine::Approximately(left.second, right.second);
    });
}

}  // namespace Novaru::Core::UPC::UnitParameterCalculatorEx
