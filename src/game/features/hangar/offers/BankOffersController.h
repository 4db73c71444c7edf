#pragma once
#include "game/features/hangar/offers/SpecialOffersController.h"

class BankData;

namespace Novaru::SubCore::SpecialOffers {

class BankOffer;

/// The offers for the bank's gold and silver lots. They are built whenever the bank has made its frames.
class BankOffersController : public SpecialOffersController {
public:
    using PriceCurrency = Core::Prices::Common::PriceCurrency;
    using OffersByProduct = std::map<std::string, engine::Ref<BankOffer>, std::less<>>;

    static inline engine::Ref<BankOffersController> Instance;

    /// Ended offers stay in it.
    static const OffersByProduct& GetBankOffersByCurrency(PriceCurrency currency);
    /// What the lot gives while its offer runs and the player may still use it.
    static std::optional<Price> AmountOnOffer(PriceCurrency currency, std::string_view productId);
    bool HasGoldSale() const { return AnyItemOfGivenBankOffersOnSale(_goldBankOffers); }
    bool HasSilverSale() const { return AnyItemOfGivenBankOffersOnSale(_silverBankOffers); }

    void Init() override;

protected:
    void OnWake() override;
    void ParseOffers() override;
    std::optional<Price> GetOfferPrice(const JsonPrefs& entry) const override;

private:
    static bool AnyItemOfGivenBankOffersOnSale(const OffersByProduct& offers);
    OffersByProduct InitializeOffers(const Records& records, PriceCurrency currency, SpecialOfferType type);
    void CheckIfGoldSale();
    void CheckIfSilverSale();
    void EndSale(PriceCurrency currency);

    engine::Inject<BankData> _bankData;
    int _bigFramesCount = 2;
    OffersByProduct _goldBankOffers, _silverBankOffers;
    engine::Subscription _goldSaleTicks, _silverSaleTicks;
};

}  // namespace Novaru::SubCore::SpecialOffers
