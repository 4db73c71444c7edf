#include "game/features/hangar/shops/bodykits/BonusFormatters.h"

#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"

void BodykitBonusFormatter::UpdateLocalizedParametersNames() {
    using enum UnitParameter;
    _localizedParametersNames = {{Armor, "ForArmorGain"},       {Damage, "ForDamageGain"},     {Speed, "ForSpeedGain"},
                                 {ReloadTime, "ForReloadGain"}, {Magazine, "ForMagazineGain"}, {RoF, "ForROFGain"}};
    for (auto& [parameter, name] : _localizedParametersNames) name = Localizer::Instance->GetText(name);
}

std::string PatternBonusFormatter::GetFormattedBonus(const Bodykit& pattern) const {
    std::string text;
    for (const auto& [parameter, name] : _localizedParametersNames)
        if (const float gain = pattern.GetParameterValue(parameter); gain > 0)
            text += fmt::format("\n+{:.7g}% {}", gain * 100, name);
    return text;
}

std::string DecalBonusFormatter::GetFormattedBonus(const Bodykit& decal) const {
    const auto current = _parameterCalculator.NewCalculationByCurrentUnit(_crewsVM).Calculate();
    const auto candidate = _parameterCalculator.FillDecalGains(decal.id).Calculate();
    std::string text;
    for (const auto& [parameter, name] : _localizedParametersNames) {
        if (!current.contains(parameter)) continue;
        const float difference = candidate.at(parameter) - current.at(parameter);
        if (parameter != UnitParameter::ReloadTime && difference > 0)
            text += engine::Format("\n{0:+0.#} {1}", difference, name);
        if (parameter == UnitParameter::ReloadTime && difference < 0)
            text += engine::Format("\n{0:0.##} {1}", difference, name);
    }
    return text;
}
