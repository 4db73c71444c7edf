#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"

class ActivatedUpDownButton;
class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// The box with the button that buys the item in view, and the base of all boxes that show a price or a rent.
class HangarBuyingBox : public engine::Component {
public:
    using PriceValue = Novaru::Core::Prices::Common::Price;

    /// What the button would charge.
    const PriceValue& Price() const { return _price; }
    virtual void SetPrice(const PriceValue& price);
    bool IsProductVip() const { return _isProductVip; }
    void SetIsProductVip(bool isProductVip);
    /// Whether a kit of the bank holds the product, too.
    void SetIsAlsoInKit(bool isInKit);
    /// Null for a box without a button.
    ActivatedUpDownButton* BtnBuy() const;
    void SetButtonActivated(bool isActivated);

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    engine::OptionalRef<engine::SceneObject> _sprVip;

private:
    /// Colours the price red while the player cannot pay it, and else like the button's text.
    void ColorPrice();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<ActivatedUpDownButton> _btnBuy;
    engine::OptionalRef<ui::TextMesh> _lblPrice;
    engine::OptionalRef<ui::Sprite> _sprCurrency;
    engine::OptionalRef<engine::SceneObject> _alsoInKit;
    PriceValue _price;
    bool _isProductVip = false;
};
