/*
 * Computes a unit's parameters from its base values and the gains of crew, modules, pattern and
 * decal. The Fill methods store the inputs per parameter and return the calculator, so that calls
 * can be chained; Calculate then combines the inputs without changing them. Inputs stay from one
 * calculation to the next, so NewCalculation has to come first wherever not every gain is filled
 * again.
 */
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"

#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorEx.h"
#include "game/state/profile/VehicleUpgrades.h"

namespace Novaru::Core::UPC {

using namespace UnitParameterCalculatorEx;
using namespace UnitsData::Common;

std::span<const UnitParameter> UnitParameterCalculator::Parameters() const {
    using enum UnitParameter;
    // Parameters outside this list get no result, so at() on the table throws for Magazine or
    // ReloadTime. Static storage keeps the returned span valid after the call.
    static constexpr std::array PARAMETERS{Armor, Damage, RocketDamage, RoF, IRCMRoF, Speed};
    return PARAMETERS;
}

void UnitParameterCalculator::Initialize() {
    Instance = this;
    NewCalculation();
}

UnitParameterCalculator& UnitParameterCalculator::NewCalculation() {
    // The base survives the reset, so the same unit needs no second FillBaseParameters, but
    // another unit does.
    for (Inputs& inputs : _inputs) inputs = {.base = inputs.base};
    return *this;
}

UnitParameterCalculator& UnitParameterCalculator::FillBaseParameters(const VehicleInfo& info) {
    for (UnitParameter parameter : Parameters()) InputsOf(parameter).base = info.GetBaseParameterValue(parameter);
    return *this;
}

UnitParameterCalculator& UnitParameterCalculator::FillCrewGains(const Crews::CrewInfo* crew, std::optional<int> level) {
    for (UnitParameter parameter : Parameters()) {
        const float gain = crew && level.value_or(0) != 0 ? crew->FinalGain(parameter, *level) : 0;
        // The crew's gain is a factor on the base, so no crew, level 0 or a gain of 0 has to give
        // 1; a factor of 0 would erase the base.
        InputsOf(parameter).crewGain = gain > 0 ? gain : 1;
    }
    return *this;
}

UnitParameterCalculator& UnitParameterCalculator::FillModuleGains(const VehicleInfo& info,
                                                                  const VehicleUpgrades& upgrades) {
    // Cleared here because FillModuleGain writes only the parameters that a module reports, and
    // old gains would remain in the others.
    for (Inputs& inputs : _inputs) inputs.moduleGain = 0;
    for (ModuleType type : MODULE_TYPES) FillModuleGain(info, upgrades, type);
    return *this;
}

UnitParameterCalculator& UnitParameterCalculator::FillModuleGain(const VehicleInfo& info,
                                                                 const VehicleUpgrades& upgrades, ModuleType type,
                                                                 std::optional<int> level) {
    // The gain is assigned, not added: if two modules raise the same parameter, the later one in
    // MODULE_TYPES counts.
    ExForEachModuleGain(info, type, level.value_or(upgrades.GetModuleLevel(type)),
                        [this](UnitParameter parameter, float gain) { InputsOf(parameter).moduleGain = gain; });
    return *this;
}

UnitParameterCalculator& UnitParameterCalculator::FillPatternGains(int patternId) {
    return FillBodykitGains(&Inputs::patternGain, GetPatternById(patternId).get());
}

UnitParameterCalculator& UnitParameterCalculator::FillDecalGains(int decalId) {
    return FillBodykitGains(&Inputs::decalGain, GetDecalById(decalId).get());
}

// A null bodykit writes zeros, which clears the gain left by an earlier one.
UnitParameterCalculator& UnitParameterCalculator::FillBodykitGains(float Inputs::* gain, const Bodykit* bodykit) {
    for (UnitParameter parameter : Parameters())
        InputsOf(parameter).*gain = bodykit ? ExGetParameterValue(*bodykit, parameter) : 0;
    return *this;
}

ParameterTable UnitParameterCalculator::Calculate() const {
    ParameterTable result;
    for (UnitParameter parameter : Parameters()) {
        const Inputs& inputs = InputsOf(parameter);
        const float fromDecal =
            parameter == UnitParameter::Magazine ? inputs.decalGain : inputs.base * inputs.decalGain;
        // Each share is taken of the base, not of the running sum: base 100, crew 1.1, module 20,
        // pattern 0.05 and decal 0.1 give 110 + 20 + 5 + 10 = 145.
        result[parameter] =
            inputs.base * inputs.crewGain + inputs.moduleGain + inputs.base * inputs.patternGain + fromDecal;
    }
    return result;
}

UnitParameterCalculator& UnitParameterCalculator::Calculate(ParameterTable& result) {
    result = Calculate();
    return *this;
}

}  // namespace Novaru::Core::UPC
