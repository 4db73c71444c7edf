#include "game/features/hangar/offers/BankOffersController.h"

#include "game/state/config/ServerClock.h"

using namespace Novaru::SubCore::SpecialOffers;
using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(BankOffersController);

std::int64_t BankOffer::Remain() const {
    return engine::ToInt<std::int64_t>(EndTime - ServerClock::CorrectedCurrentTimeStamp());
}

BankOffersController::Offers& BankOffersController::GetBankOffersByCurrency(PriceCurrency currency) {
    return currency == PriceCurrency::Silver ? Instance->_silverBankOffers : Instance->_goldBankOffers;
}

bool BankOffersController::AnyItemIsOnSale() const {
    const auto isRunning = [](const auto& entry) { return entry.second.Remain() > 0; };
    return std::ranges::any_of(_goldBankOffers, isRunning) || std::ranges::any_of(_silverBankOffers, isRunning);
}
