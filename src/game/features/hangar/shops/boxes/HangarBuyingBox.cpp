/*
 * Shows a price with its currency and colours it by whether the player can pay. SetPrice stores
 * the price, and ColorPrice judges the stored one again when the box is enabled or the player's
 * money changes. The VIP and kit marks are hidden on disabling, so whoever shows the box again
 * must set them again.
 */
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

COMPONENT(HangarBuyingBox, _btnBuy, _lblPrice, _sprCurrency, _sprVip, _alsoInKit);

void HangarBuyingBox::OnWake() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::ProfileMoneyChangeMessage>().Subscribe(
        engine::On<&HangarBuyingBox::ColorPrice>(this));
}

void HangarBuyingBox::OnEnabled() { ColorPrice(); }

void HangarBuyingBox::OnDisabled() {
    // Hides the mark but leaves _isProductVip alone, so IsProductVip still answers for the last
    // product.
    if (_sprVip) _sprVip->SetActive(false);
    SetIsAlsoInKit(false);
}

void HangarBuyingBox::SetPrice(const PriceValue& price) {
    // Stored before the call of ColorPrice, which takes no argument and reads this field.
    _price = price;
    _sprCurrency->SetImage(price.SpriteName());
    _lblPrice->SetText(price.ValueFormat_N0());
    ColorPrice();
}

void HangarBuyingBox::ColorPrice() {
    if (!_lblPrice) return;
    _lblPrice->OverrideColor(_profileInfo->CanBuy(_price) ? std::nullopt : std::optional(ui::Color("danger_lip")));
}

void HangarBuyingBox::SetIsProductVip(bool isProductVip) {
    // Kept even if the box has no VIP sprite, so that IsProductVip answers there, too.
    _isProductVip = isProductVip;
    if (_sprVip) _sprVip->SetActive(isProductVip);
    else engine::LogWarning("sprVip was not set in BuyingBox.");
}

void HangarBuyingBox::SetIsAlsoInKit(bool isInKit) {
    if (_alsoInKit) _alsoInKit->SetActive(isInKit);
}

ActivatedUpDownButton* HangarBuyingBox::BtnBuy() const { return _btnBuy.Get(); }

void HangarBuyingBox::SetButtonActivated(bool isActivated) {
    if (_btnBuy) _btnBuy->SetActivated(isActivated);
}
