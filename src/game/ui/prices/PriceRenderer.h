#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/prices/Price.h"

/// Shows a price as a coin and an amount.
class PriceRenderer : public engine::Component {
public:
    using PriceValue = Novaru::Core::Prices::Common::Price;

    const PriceValue& Price() const { return _price; }
    void SetPrice(const PriceValue& price);
    void SetSpriteCoins(std::string_view name) { _sprCoins->SetImage(name); }
    ui::TextMesh& Amount() const { return *_amount; }

protected:
    virtual void UpdateElements();
    void ShowAmount();

private:
    engine::OptionalRef<ui::Sprite> _sprCoins;
    engine::Ref<ui::TextMesh> _amount;
    PriceValue _price;
};
