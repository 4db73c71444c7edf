/*
 * Gives body kit offers one common flow, in which the shop, its message, the item and the picture
 * are virtual steps. A derived offer replaces those steps and inherits the rest.
 */
#pragma once
#include "game/features/hangar/offers/frames/ShopOffer.h"
#include "game/features/hangar/shops/bodykits/BonusFormatters.h"

class BodyKitShop;

namespace Novaru::SubCore::SpecialOffers {

/// A discount on a pattern, whose price and ownership follow the current unit.
class PatternOffer : public ShopOffer {
public:
    bool IsOwned() const override;
    bool IsInShop() const override;
    // Reads the price stored by the last `SetPrice`, so after a change of unit the answer is
    // current only once `UpdateItem` has run.
    bool IsOffered() const override { return ShopOffer::IsOffered() && DiscountPrice().has_value(); }
    void UpdateItem() override;

protected:
    /// Null outside the hangar.
    virtual BodyKitShop* ItsShop() const;
    virtual void SubscribeToShop();

    void DoSubscription() override;
    void SetShopItem() override;
    void SetPrice() override;
    void SetSprite() override;
    void SetInfo() override;
    void BtnBuyClickHandler() override;
    void UpdateSaleSticker() override;
    void OnLanguageChangeMessageHandler() override;

    std::shared_ptr<Bodykit> _bodykit;
    std::unique_ptr<BodykitBonusFormatter> _bodykitBonusFormatter;

private:
    void ResetItem();
};

}  // namespace Novaru::SubCore::SpecialOffers
