#include "game/features/hangar/shops/boxes/BonusStatsLabel.h"

#include "engine/interface/TextMesh.h"
#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/items/IStatGainer.h"

COMPONENT(BonusStatsLabel, _lblBonusStats);

namespace {
constexpr float NO_GAIN = 1e-6f;
}

void BonusStatsLabel::Show(const IStatGainer& gainer) {
    const std::pair<float, std::string_view> gains[] = {
        {gainer.Damage(), "ForDamageGain"}, {gainer.RocketDamage(), "ForDamageGain"},
        {gainer.Armor(), "ForArmorGain"},   {gainer.Speed(), "ForSpeedGain"},
        {gainer.ROF(), "ForROFGain"},       {gainer.Magazine(), "ForMagazineGain"},
        {gainer.Reload(), "ForReloadGain"}};
    std::vector<std::string> lines;
    for (const auto& [gain, key] : gains)
        if (std::abs(gain) >= NO_GAIN)
            lines.push_back(
                fmt::format("{}{} {}", gain > 0 ? "+" : "", engine::ToText(gain), Localizer::Instance->GetText(key)));
    _lblBonusStats->SetText(engine::Join(lines, "\n"));
}
