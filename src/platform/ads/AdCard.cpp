#include "platform/ads/AdCard.h"

using platform::AdCard;

COMPONENT(AdCard, _bar, _filler, _lblStandInAdReward, OnClose);

static constexpr double LENGTH_SECONDS = 3;

void AdCard::Show(bool hasReward, engine::Callback<bool> onClosed) {
    Instance = &Open<AdCard>("Common/AdCard");
    Instance->_lblStandInAdReward->SetActive(hasReward);
    Instance->_onClosed = std::move(onClosed);
}

void AdCard::OnFrame() {
    ModalSheet::OnFrame();
    if (!Instance) return;
    _secondsShown += engine::Time().unscaledDelta;
    const float progress = engine::Clamp01(float(_secondsShown / LENGTH_SECONDS));
    const glm::vec2 full = _bar->Size();
    _filler->SetSize({std::max(full.y, full.x * progress), full.y});
    if (progress >= 1) Close(true);
}

void AdCard::Close(bool isFull) {
    if (!std::exchange(Instance, {})) return;
    Owner().Destroy();
    _onClosed(isFull);
}
