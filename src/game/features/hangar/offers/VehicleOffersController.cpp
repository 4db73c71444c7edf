/*
 * Turns the configured list of discounted units into offer frames, answers price queries about
 * them, and runs the page of the free unit. `ParseOffers` sorts the records, filters them against
 * the vehicle shop and creates a frame for each unit that remains; `SalePriceOf` then reads those
 * offers through the static `Instance`. The free unit gets no frame here: its label is rewritten
 * on bank, language and hangar messages, and its bank lots are hidden once a loaded profile shows
 * it as owned.
 */
#include "game/features/hangar/offers/VehicleOffersController.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/prices/Discounts.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/offers/frames/VehicleOffer.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::SubCore::SpecialOffers;
using namespace Novaru::Core::Prices::Common;
using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(VehicleOffersController, _lblFreeTankDetails, _sprFreeUnit, OnCancelRecieveFreeVehicleClick);

static constexpr std::string_view FREE_UNIT_PRODUCT = "novaru.250_gold";

// The base call must stay, since it waits for the hangar's start, on which the offers are built.
// The label has two triggers of its own because its text holds a localized price, and so depends
// on both the bank and the language.
void VehicleOffersController::OnWake() {
    Instance = this;
    SpecialOffersController::OnWake();
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<BankInitMessage>().Subscribe(On<&VehicleOffersController::SetFreeVehicleDetails>(this));
    broker.Receive<OnLanguageChangeMessage>().Subscribe(On<&VehicleOffersController::SetFreeVehicleDetails>(this));
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&VehicleOffersController::OnProfileLoaded>(this));
}

void VehicleOffersController::AfterHangarInitMessageHandler() {
    SpecialOffersController::AfterHangarInitMessageHandler();
    SetFreeVehicleDetails();
}

// ---- the offers

std::optional<Price> VehicleOffersController::SalePriceOf(int unitId) {
    // `Instance` is null until a controller has woken, and `OfferFor` is null for a unit that is
    // owned or not on sale; both cases end in no price.
    const ShopOffer* offer = Instance ? Instance->OfferFor(unitId) : nullptr;
    return offer ? offer->DiscountPrice() : std::nullopt;
}

// A running offer is not enough for the sticker: the unit must also have a cell in the vehicle
// shop, or the shop's button would announce a sale that its row does not show.
bool VehicleOffersController::IsAdvertised(const SpecialOffer& offer) const {
    return offer.IsOffered() && VehicleShop::FindCell(offer.Id());
}

std::optional<Price> VehicleOffersController::GetOfferPrice(const JsonPrefs& entry) const {
    const auto unit = VehiclePool::Find(entry.ValueInt("id", -1));
    // An unknown unit and one without a price both yield none, and sorting drops records without a
    // price, so they never reach the loop in `ParseOffers`.
    if (!unit || !unit->price) return {};
    return Price(Discounts::Truncated<float>(unit->price->value, entry.ValueInt("discount", -1)),
                 unit->price->currency);
}

const VehicleInfo* VehicleOffersController::FindListedUnit(int unitId) {
    // Asks the shop's cells, not the pool, so a unit that the shop does not list gives null and a
    // warning even if the pool knows it.
    if (const VehicleShopItemCell* cell = VehicleShop::FindCell(unitId)) return cell->GetItem<VehicleInfo>();
    engine::LogWarning("[VehicleOffersController] VehicleShop.Selectors is null or doesn't contain id {0}", unitId);
    return nullptr;
}

void VehicleOffersController::ParseOffers() {
    const engine::Json& list = _gameData->discounts.vehicleOffersList;
    // Without a list the earlier offers stay as they are, which is why this check precedes
    // `ClearOffers`.
    if (list.IsNull()) return;
    ClearOffers();
    Records records = GetOffersDataFromList(list);
    SortByCurrencyAndValue(records);
    for (const SpecialOfferData& record : records) {
        // `AddShopOffer` enters each id in `Offers`, so a repeated id is caught here. If a unit is
        // listed with 10 and with 30 per cent, the record that sorts first gets the frame and the
        // other is skipped. The free unit is skipped before the lookup, so it causes no warning
        // when the shop lacks it.
        if (record.Id == Discounts::FREE_UNIT_ID || Offers().contains(record.Id)) continue;
        const VehicleInfo* unit = FindListedUnit(record.Id);
        if (!unit || unit->IsHidden() || unit->IsSpecial() || unit->IsPurchased() || unit->LockCondition()) continue;
        auto& offer = CreateOffer<VehicleOffer>(SpecialOfferType::VehicleOffer, std::to_string(record.Id));
        AddShopOffer(offer, record, unit->IsForVip());
    }
}

// ---- the free unit

void VehicleOffersController::SetFreeVehicleDetails() {
    // The price is fetched first because the translated sentence takes it as an argument. The
    // whole text is rebuilt on each call, so the bank, language and hangar messages may come in
    // any order.
    const std::string price = PriceLocalizationAgent::GetLocalizedString(FREE_UNIT_PRODUCT, *_lblFreeTankDetails);
    _lblFreeTankDetails->SetText(Localizer::Instance->GetText("lblFreeTankDetails", price));
}

void VehicleOffersController::ShowFreeVehicleDetails() {
    // Without a model for the free unit the sprite keeps its previous image, and the page still
    // opens.
    if (const HangarVehicle* model = HangarVehiclesHolder::Instance->GetByIdOrDefault(Discounts::FREE_UNIT_ID))
        _sprFreeUnit->SetImage(ItemPictures::OfSoldier(model->TechnicalName()));
    GUIPager::SetActivePage("FreeTankDetails", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
}

void VehicleOffersController::OnRecieveFreeVehicleClick() {
    HangarController::Instance->Navigation().GoToBank(Bank::Tab::Gold, false);
}

void VehicleOffersController::OnCancelRecieveFreeVehicleClick() { GUIPager::Back(); }

// Checked on each profile load, so a free unit gained since the previous load is noticed as well.
void VehicleOffersController::OnProfileLoaded() {
    if (_projectData->IsOwnFreeUnit()) HideFreeVehicleFrames();
}

void VehicleOffersController::HideFreeVehicleFrames() {
    // Each lot is paired with its currency because that selects the scroll area and the row it is
    // removed from. A lot that does not exist is passed over before it is dereferenced.
    for (const auto& [lot, currency] :
         {std::pair{Bank::FreeTankGold(), PriceCurrency::Gold}, {Bank::FreeTankSilver(), PriceCurrency::Silver}})
        if (lot)
            Bank::SetActiveBankLot(Bank::Instance->ScrollAreaOf(currency), Bank::Instance->RowOf(currency), *lot,
                                   false);
}
