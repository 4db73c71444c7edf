/*
 * Turns an item's gains into text for one label, skipping those that are practically zero. The
 * whole text is built anew at each call, so nothing of an earlier item remains, and an item
 * without gains empties the label.
 */
#include "game/features/hangar/shops/boxes/BonusStatsLabel.h"

#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/items/IStatGainer.h"

COMPONENT(BonusStatsLabel, _lblBonusStats);

namespace {
constexpr float NO_GAIN = 1e-6f;
}

void BonusStatsLabel::Show(const IStatGainer& gainer) {
    std::vector<std::string> lines;
    const auto add = [&lines](float gain, std::string_view unit, std::string_view key) {
        if (std::abs(gain) < NO_GAIN) return;
        // A negative number brings its own minus, so just the plus is added: a share of 0.25
        // starts its line with "+25%", one of -0.25 with "-25%".
        lines.push_back(fmt::format("{}{}{} {}", gain > 0 ? "+" : "", engine::ToText(gain, "G7"), unit,
                                    Localizer::Instance->GetText(key)));
    };
    for (const auto& [share, key] : {std::pair{gainer.Damage(), "ForDamageGain"},
                                     {gainer.RocketDamage(), "ForDamageGain"},
                                     {gainer.Armor(), "ForArmorGain"},
                                     {gainer.Speed(), "ForSpeedGain"},
                                     {gainer.ROF(), "ForROFGain"}})
        add(share * 100, "%", key);
    add(gainer.Magazine(), "", "ForMagazineGain");
    add(gainer.Reload() * 100, "%", "ForReloadGain");
    _lblBonusStats->SetText(engine::Join(lines, "\n"));
}
