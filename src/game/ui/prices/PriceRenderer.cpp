#include "game/ui/prices/PriceRenderer.h"

#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"

COMPONENT(PriceRenderer, _sprCoins, _amount);

using Novaru::ProjectLayer::Project;

void PriceRenderer::SetPrice(const PriceValue& price) {
    _price = price;
    UpdateElements();
}

void PriceRenderer::UpdateElements() {
    if (_sprCoins) SetSpriteCoins(_price.SpriteName() + (Project::IsGame(Project::Game::Quellstar) ? "_b" : ""));
    ShowAmount();
}

void PriceRenderer::ShowAmount() {
    _amount->SetText(_price.LocalizedValue());
    ProfileInfo::SetMoneySpecificColorIfCan(_amount.Get(), _price);
}
