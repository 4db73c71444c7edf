#pragma once
#include "game/features/hangar/offers/frames/SpecialOffer.h"

class VipOfferPrefab;

namespace Novaru::SubCore::SpecialOffers {

/// Extra days for one of the VIP shop's lots, at its usual price in the store. It also shows them on that lot.
class VipSpecialOffer : public SpecialOffer {
public:
    void Initialize(std::string productId, int diffDurationDays, UnixTimeStamp endTime, SpecialOfferPrefab& offerFrame);
    bool IsLimited() const override;
    void UpdateItem() override;

protected:
    void DoSubscription() override;
    void SetPrice() override;
    void SetSprite() override {}  // the frame's template has the picture
    void SetInfo() override;
    void SetOfferSaleSticker() override;
    void BtnBuyClickHandler() override { BuyProduct(_productId); }

private:
    int _diffDurationDays = 0;
    std::string _productId;
    engine::Ref<VipOfferPrefab> _vipOfferFrame;
};

}  // namespace Novaru::SubCore::SpecialOffers
