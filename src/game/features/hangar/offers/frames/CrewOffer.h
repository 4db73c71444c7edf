#pragma once
#include "game/features/hangar/offers/frames/ShopOffer.h"

namespace Novaru::Core::Crews {
class CrewInfo;
}

namespace Novaru::SubCore::SpecialOffers {

/// A discount on a crew. Its frame shows only while the installed unit could hire the crew.
class CrewOffer : public ShopOffer {
public:
    /// Also true for a crew whose service has ended.
    bool IsOwned() const override;
    bool IsInShop() const override;
    bool IsOffered() const override;

protected:
    void DoSubscription() override;
    void SetShopItem() override;
    void SetPrice() override;
    void SetSprite() override;
    void SetInfo() override;
    void BtnBuyClickHandler() override;

private:
    std::shared_ptr<const Core::Crews::CrewInfo> _crewShopItem;
};

}  // namespace Novaru::SubCore::SpecialOffers
