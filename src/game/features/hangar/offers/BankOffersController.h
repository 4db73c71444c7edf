#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"

namespace Novaru::SubCore::SpecialOffers {

/// A larger amount for one of the bank's lots, for a limited time.
struct BankOffer {
    /// Whole seconds until it ends.
    std::int64_t Remain() const;

    Core::Prices::Common::Price price;
    UnixTimeStamp EndTime;
};

/// The offers for the bank's gold and silver lots.
class BankOffersController : public engine::Component {
public:
    /// By product id.
    using Offers = std::map<std::string, BankOffer, std::less<>>;

    static inline engine::Ref<BankOffersController> Instance;

    static Offers& GetBankOffersByCurrency(Core::Prices::Common::PriceCurrency currency);
    bool AnyItemIsOnSale() const;

protected:
    void OnWake() override { Instance = this; }

private:
    Offers _goldBankOffers, _silverBankOffers;
};

}  // namespace Novaru::SubCore::SpecialOffers
