#pragma once
#include "game/features/hangar/shops/boxes/HangarRentBox.h"

class OldPriceRenderer;

/// The buy box of a unit that is on sale.
class HangarSaleBuyingBox : public HangarBuyingBox {
public:
    /// Strikes this price through and asks for that of the offer. Does nothing unless the unit in view is on sale.
    void SetPrice(const PriceValue& price) override;
    void SetOldPrice(const PriceValue& price);

private:
    engine::Ref<OldPriceRenderer> _oldPrice;
};

/// The rent box of a pattern or a decal that is on sale.
class HangarSaleRentBox : public HangarRentBox {
public:
    /// The price of the open shop's offer for its item in view; the shop sets it before the price.
    void SetDiscountPrice(std::optional<PriceValue> price) { _discountPrice = price; }
    /// Strikes this price through and asks for that of the offer, or without an offer for the same.
    void SetPrice(const PriceValue& price) override;

private:
    engine::Ref<OldPriceRenderer> _oldPrice;
    std::optional<PriceValue> _discountPrice;
};
