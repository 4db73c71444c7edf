#pragma once
#include "game/features/hangar/offers/ListedOffersController.h"

namespace Novaru::SubCore::SpecialOffers {

class VipSpecialOffer;

/// The offers for the VIP shop's lots. They are rebuilt whenever that shop has created its lots.
class VipOffersController : public ListedOffersController {
public:
    static inline engine::Ref<VipOffersController> Instance;

    /// Also true for a player who has used up his discounted purchases.
    bool CheckIfVipOfferOnSale(std::string_view productId) const;

protected:
    void OnWake() override;
    void ParseOffers() override;
    std::optional<Price> GetOfferPrice(const JsonPrefs& entry) const override;

private:
    std::map<std::string, engine::Ref<VipSpecialOffer>, std::less<>> _vipSpecialOffers;  // by product id
};

}  // namespace Novaru::SubCore::SpecialOffers
