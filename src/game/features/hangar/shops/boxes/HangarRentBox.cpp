/*
 * Shows the terms of a rent before it is made and what is left of it afterwards. HangarRentingBox
 * replaces SetBonusStatusText without calling the base, so there it shows gains and leaves the
 * lifetime, the VIP mark and the caption alone. Both classes take INFINITE_TIME as the limit, one
 * comparing hours and the other seconds.
 */
#include "game/features/hangar/shops/boxes/HangarRentBox.h"

#include "engine/interface/TextMesh.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/shops/boxes/BonusStatsLabel.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/ProgressBar.h"

COMPONENT(HangarRentBox, _lblBonusLifetime);
COMPONENT(HangarRentingBox, _bonusStatsLabel, _progressBar, _lblTimeRemain);
COMPONENT(HangarRentedBox);

namespace {
constexpr float LEAST_RENT_SHOWN = .001f;  // keeps a stub of the filler
}

void HangarRentBox::SetBonusStatusText(const Bodykit& bodykit) {
    // The lifetime is in hours and is rounded before the test, so 9998.6 already counts as
    // unlimited.
    const bool isForGood = std::nearbyint(bodykit.lifetime) >= INFINITE_TIME;
    std::string lifetime;
    if (!isForGood) {
        // Rounded after the change to seconds, so that parts of an hour survive: 1.5 hours become
        // 5400 seconds.
        const auto seconds = engine::ToInt<std::int64_t>(std::nearbyint(bodykit.lifetime * Clock::HOUR_SECONDS));
        lifetime = Localizer::Instance->GetText("ForHours", Clock::GetTimerString(seconds, true));
    }
    // Empty for an unlimited rent, which clears the hours of an item shown before.
    _lblBonusLifetime->SetText(lifetime);
    _sprVip->SetActive(bodykit.isVip);
    // Both the button and its caption may be absent; then there is nothing to rename.
    if (auto* caption = BtnBuy() ? BtnBuy()->Owner().Get<LabelLocalizationAgent>() : nullptr)
        caption->SetKey(isForGood ? "lblShopBuy" : "lblShopRent");
}

void HangarRentingBox::SetBonusStatusText(const Bodykit& bodykit) {
    if (_bonusStatsLabel) _bonusStatsLabel->Show(bodykit);
}

float HangarRentingBox::Progress() const { return _progress; }

void HangarRentingBox::SetProgress(float progress) {
    _progress = engine::Clamp01(progress);
    _progressBar->SetPercentage(std::max(_progress, LEAST_RENT_SHOWN));
}

void HangarRentingBox::SetRemain(std::int64_t seconds) {
    if (seconds <= 0) return;
    // The limit is in hours and has to be converted: 9999 hours are 35,996,400 seconds. From there
    // on the label and the bar are hidden, and a shorter rent shows them again.
    const bool isLimited = seconds < INFINITE_TIME * Clock::HOUR_SECONDS;
    _lblTimeRemain->SetText(isLimited ? Clock::GetTimerString(seconds) : "");
    _lblTimeRemain->Owner().SetActive(isLimited);
    _progressBar->Owner().SetActive(isLimited);
}
