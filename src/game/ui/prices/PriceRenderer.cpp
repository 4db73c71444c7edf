/*
 * Draws a price as a coin picture and an amount. For a cost, it also listens to changes of the
 * player's money, because whether the amount is affordable, and thus its colour, can change while
 * the price stays the same.
 */
#include "game/ui/prices/PriceRenderer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"

COMPONENT(PriceRenderer, _sprCoins, _amount, _isCost);

using Novaru::ProjectLayer::Project;

void PriceRenderer::OnInjected() {
    if (!_isCost) return;
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::ProfileMoneyChangeMessage>().Subscribe(
        engine::On<&PriceRenderer::OnMoneyChanged>(this));
}

void PriceRenderer::OnMoneyChanged() {
    if (_price) ShowAmount();
}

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
    // Until a profile exists, a cost counts as affordable.
    const bool isTooDear = _isCost && ProfileInfo::Instance && !ProfileInfo::Instance->CanBuy(_price);
    // An empty value lifts the warning colour again once the player can pay; only then is the
    // money's own colour applied.
    _amount->OverrideColor(isTooDear ? std::optional(ui::Color("danger")) : std::nullopt);
    if (!isTooDear) ProfileInfo::SetMoneySpecificColorIfCan(_amount.Get(), _price);
}
