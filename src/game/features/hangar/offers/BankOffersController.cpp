#include "game/features/hangar/offers/BankOffersController.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/offers/frames/BankOffer.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::SubCore::SpecialOffers;
using engine::On;
using Novaru::Core::Prices::Common::Price;
using Novaru::Global::Messages::BankInitMessage;

COMPONENT(BankOffersController, _bigFramesCount);

const BankOffersController::OffersByProduct& BankOffersController::GetBankOffersByCurrency(PriceCurrency currency) {
    return currency == PriceCurrency::Silver ? Instance->_silverBankOffers : Instance->_goldBankOffers;
}

std::optional<Price> BankOffersController::AmountOnOffer(PriceCurrency currency, std::string_view productId) {
    const OffersByProduct& offers = GetBankOffersByCurrency(currency);
    const auto offer = offers.find(productId);
    if (offer == offers.end() || !offer->second->IsOffered()) return {};
    return offer->second->Price();
}

bool BankOffersController::AnyItemOfGivenBankOffersOnSale(const OffersByProduct& offers) {
    return std::ranges::any_of(offers, [](const auto& entry) { return entry.second->Remain() > 0; });
}

// ---- building

void BankOffersController::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<BankInitMessage>().Subscribe(On<&BankOffersController::Init>(this));
}

void BankOffersController::Init() {
    SpecialOffersController::Init();
    if (HasGoldSale()) {
        Bank::Instance->SetBankLotsOfGivenCurrency(PriceCurrency::Gold);
        _goldSaleTicks = IHangar::OnTimerTick->AddOnce(On<&BankOffersController::CheckIfGoldSale>(this));
    }
    if (HasSilverSale()) {
        Bank::Instance->SetBankLotsOfGivenCurrency(PriceCurrency::Silver);
        _silverSaleTicks = IHangar::OnTimerTick->AddOnce(On<&BankOffersController::CheckIfSilverSale>(this));
    }
}

std::optional<Price> BankOffersController::GetOfferPrice(const JsonPrefs& entry) const {
    try {
        return entry.ValuePrice("price");
    } catch (const std::exception&) {  // an unknown currency
        return {};
    }
}

void BankOffersController::ParseOffers() {
    const engine::Json& list = _gameData->discounts.bankOffersList;
    if (list.IsNull()) return;
    Records records = GetOffersDataFromList(list);
    SortByValue(records);
    _goldBankOffers.clear();
    _silverBankOffers.clear();
    ClearOffers();
    _goldBankOffers = InitializeOffers(records, PriceCurrency::Gold, SpecialOfferType::GoldOffer);
    _silverBankOffers = InitializeOffers(records, PriceCurrency::Silver, SpecialOfferType::SilverOffer);
}

BankOffersController::OffersByProduct BankOffersController::InitializeOffers(const Records& records,
                                                                             PriceCurrency currency,
                                                                             SpecialOfferType type) {
    Records kept;
    for (const SpecialOfferData& record : records) {
        const BankData::Item lot = _bankData->Find(record.NovaruKey);
        if (!lot || lot->currency != currency || record.Price->currency != currency) continue;
        if (record.Price->value > 0 && !std::ranges::count(kept, record.NovaruKey, &SpecialOfferData::NovaruKey))
            kept.push_back(record);
    }
    OffersByProduct offers;
    for (const SpecialOfferData& record : kept) {
        const bool isBig = HasBigFrame(offers.size(), kept.size(), _bigFramesCount);
        auto& offer = CreateOffer<BankOffer>(type, record.NovaruKey, isBig);
        offer.Initialize(record.NovaruKey, *record.Price, record.EndTime, *offer.Owner().Get<SpecialOfferPrefab>());
        offers[record.NovaruKey] = &offer;
    }
    return offers;
}

// ---- the bank's lots, which hide their own bonuses during a sale

void BankOffersController::CheckIfGoldSale() {
    if (HasGoldSale()) return;
    _goldSaleTicks.End();
    EndSale(PriceCurrency::Gold);
}

void BankOffersController::CheckIfSilverSale() {
    if (HasSilverSale()) return;
    _silverSaleTicks.End();
    EndSale(PriceCurrency::Silver);
}

void BankOffersController::EndSale(PriceCurrency currency) {
    Bank::Instance->SetBankLotsOfGivenCurrency(currency);
    RefreshOffers();
}
