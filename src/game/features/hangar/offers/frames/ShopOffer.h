#pragma once
#include "game/common/prices/Price.h"
#include "game/features/hangar/offers/frames/SpecialOffer.h"

class ShopItemCell;

namespace Novaru::SubCore::SpecialOffers {

/// A discount on an item of a shop. Its button leads there, and the shop sells the item for `DiscountPrice`.
class ShopOffer : public SpecialOffer {
public:
    using Price = Core::Prices::Common::Price;

    void Initialize(int id, int discount, UnixTimeStamp endTime, SpecialOfferPrefab& offerFrame);
    /// In per cent, from 0 to 100.
    int Discount() const { return _discount; }
    /// None if the item has no price for the current unit.
    const std::optional<Price>& DiscountPrice() const { return _discountPrice; }
    virtual bool IsOwned() const = 0;
    virtual bool IsInShop() const = 0;
    bool IsOffered() const override { return Remain() > 0 && !IsOwned(); }
    void UpdateItem() override;

protected:
    /// Finds the item that the offer is about.
    virtual void SetShopItem() = 0;
    /// Called when the item's shop has rebuilt its row of cells.
    virtual void UpdateSaleSticker() { UpdateItem(); }
    void DoSubscription() override;
    void SetOfferSaleSticker() override;
    void ShowPrices(const std::optional<Price>& fullPrice, const std::optional<Price>& discountPrice);

    engine::Ref<ShopItemCell> _itemCell;  // in its shop's row

private:
    int _discount = 0;
    std::optional<Price> _discountPrice;
};

}  // namespace Novaru::SubCore::SpecialOffers
