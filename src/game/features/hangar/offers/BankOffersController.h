#pragma once
#include "game/features/hangar/offers/ListedOffersController.h"

class BankData;

namespace Novaru::SubCore::SpecialOffers {

class BankOffer;

/// The offers for the bank's gold and silver lots. They are rebuilt whenever the bank has created its frames.
class BankOffersController : public ListedOffersController {
public:
    using PriceCurrency = Core::Prices::Common::PriceCurrency;
    using OffersByProduct = std::map<std::string, engine::Ref<BankOffer>, std::less<>>;

    static inline engine::Ref<BankOffersController> Instance;

    /// Also contains offers that have ended.
    static const OffersByProduct& GetBankOffersByCurrency(PriceCurrency currency);
    /// The lot's larger amount; none if its offer has ended or the player has used it up.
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
