#include "game/units/parameters/UnitParameterCalculatorEx.h"

#include "engine/text/Format.h"

namespace Novaru::Core::UPC::UnitParameterCalculatorEx {

const UnitsData::Common::ModuleUpgrade* ExGetModuleUpgrade(const VehicleInfo& info, ModuleType type, int index) {
    const VehicleInfo::ModuleUpgrades& steps = info.UpgradesOf(type);
    return index >= 0 && index < std::ssize(steps) ? &steps[index] : nullptr;
}

std::string ExToString(const ParameterTable& table, char separator) {
    const auto write = [](const auto& entry) { return engine::Format("{0}: {1:0.0000};", entry.first, entry.second); };
    return engine::Join(table | std::views::transform(write), std::string(1, separator));
}

bool ExEquals(const ParameterTable& first, const ParameterTable& second) {
    return std::ranges::equal(first, second, [](const auto& left, const auto& right) {
        return left.first == right.first && engine::Approximately(left.second, right.second);
    });
}

}  // namespace Novaru::Core::UPC::UnitParameterCalculatorEx
