#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/prices/Price.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Shows a price as a coin and an amount. A cost is red while the player cannot pay it.
class PriceRenderer : public engine::Component {
public:
    using PriceValue = Novaru::Core::Prices::Common::Price;

    const PriceValue& Price() const { return _price; }
    void SetPrice(const PriceValue& price);
    void SetSpriteCoins(std::string_view name) { _sprCoins->SetImage(name); }
    ui::TextMesh& Amount() const { return *_amount; }

protected:
    void OnInjected() override;
    virtual void UpdateElements();
    void ShowAmount();

private:
    void OnMoneyChanged();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::OptionalRef<ui::Sprite> _sprCoins;
    engine::Ref<ui::TextMesh> _amount;
    bool _isCost = false;  // false for money that the player receives
    PriceValue _price;
};
