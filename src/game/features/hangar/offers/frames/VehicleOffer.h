/*
 * Declares the offer for one unit, which overrides the shop offer's questions about ownership and
 * availability and its steps for filling the frame.
 */
#pragma once
#include "game/features/hangar/offers/frames/ShopOffer.h"

class VehicleInfo;

namespace Novaru::SubCore::SpecialOffers {

/// A discount on a unit.
class VehicleOffer : public ShopOffer {
public:
    bool IsOwned() const override;
    bool IsInShop() const override;
    bool IsOffered() const override;
    void UpdateItem() override;

protected:
    void DoSubscription() override;
    void SetShopItem() override;
    void SetPrice() override;
    void SetSprite() override;
    void SetInfo() override;
    void BtnBuyClickHandler() override;

private:
    // Set by SetShopItem; IsOffered, SetPrice and SetInfo dereference it without a check.
    std::shared_ptr<VehicleInfo> _vehicleShopItem;
};

}  // namespace Novaru::SubCore::SpecialOffers
