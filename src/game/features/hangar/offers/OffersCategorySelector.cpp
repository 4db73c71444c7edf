#include "game/features/hangar/offers/OffersCategorySelector.h"

#include "engine/interface/Easing.h"

COMPONENT(OffersCategorySelector, _offersTabButtons);

static constexpr float MOVE_SECONDS = 1;

static float EaseInOut(float share) { return share < .5f ? 2 * share * share : (1 + ui::EaseOut(2 * share - 1)) / 2; }

void OffersCategorySelector::OnStart() {
    for (ui::Toggle* tab : _offersTabButtons->Toggles())
        tab->onChange.Add(engine::On<&OffersCategorySelector::MoveSelector>(this));
}

engine::Flow OffersCategorySelector::ShowChosenTab() {
    const auto isShown = [](const ui::Toggle* tab) { return tab->Owner().IsActive(); };
    const bool hasNoTab =
        _offersTabButtons->Index() == 0 && std::ranges::none_of(_offersTabButtons->Toggles(), isShown);
    Owner().SetScale(glm::vec3(hasNoTab ? 0 : 1));
    if (hasNoTab) co_return;

    co_await engine::NextFrame();
    if (ui::Toggle* chosen = _offersTabButtons->Chosen()) MoveSelector(chosen);
}

void OffersCategorySelector::MoveSelector(engine::Ref<ui::Toggle> tab) {
    if (!tab->IsOn() || !Owner().IsActiveInScene()) return;
    _currentTween.Stop();
    _currentTween = MoveTo(tab->Owner().Position());
}

engine::Routine OffersCategorySelector::MoveTo(glm::vec3 destination) {
    const glm::vec3 start = Owner().Position();
    for (float share = 0; share < 1;) {
        co_await engine::NextFrame();
        share = std::min(1.f, share + float(engine::Time().delta) / MOVE_SECONDS);
        Owner().SetPosition(glm::mix(start, destination, EaseInOut(share)));
    }
}
