#pragma once
#include "engine/Engine.h"
#include "game/common/time/TimeStamps.h"

namespace Novaru::SubCore::SpecialOffers {

/// The offers for the VIP shop's lots.
class VipOffersController : public engine::Component {
public:
    static inline engine::Ref<VipOffersController> Instance;

    bool CheckIfVipOfferOnSale(std::string_view productId) const;

    /// When each offer ends, by product id.
    std::map<std::string, UnixTimeStamp, std::less<>> vipSpecialOffers;

protected:
    void OnWake() override { Instance = this; }
};

}  // namespace Novaru::SubCore::SpecialOffers
