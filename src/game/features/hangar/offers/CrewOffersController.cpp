#include "game/features/hangar/offers/CrewOffersController.h"

#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/offers/frames/CrewOffer.h"
#include "game/features/hangar/offers/page/SpecialOffersPage.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"

using namespace Novaru::SubCore::SpecialOffers;
using namespace Novaru::Core::Crews;

COMPONENT(CrewOffersController, _bigFramesCount, _crewsTile);

void CrewOffersController::OnWake() {
    Instance = this;
    SpecialOffersController::OnWake();
    SignalManager::Bus->Subscribe<PageChangedSignal>(
        engine::On(this, [this](const PageChangedSignal& signal) { PageChangedHandler(signal.CurPage); }));
}

/// Advertises only crews that the player can hire now.
bool CrewOffersController::IsAdvertised(const SpecialOffer& offer) const { return offer.IsOffered(); }

/// The tile has a sticker of its own while no crew is installed.
bool CrewOffersController::IsAdvertisedByShop() const {
    const engine::SceneObject* sticker = _crewsTile->Below("sale");
    return sticker && sticker->IsActive();
}

CrewOffersController::Records CrewOffersController::OffersOfCatalogue() {
    Records records;
    for (const auto& crew : CrewsExtensions::GetOffers(*CrewsManager::Instance->Data()))
        records.push_back({.Id = crew->Id(),
                           .NovaruKey = std::to_string(crew->Id()),
                           .Price = CrewsExtensions::GetActualDiscountPrice(*crew),
                           .Discount = crew->Discount->Value,
                           .EndTime = crew->Discount->EndTime});
    return records;
}

void CrewOffersController::ParseOffers() {
    if (!CrewsManager::IsActive()) return;
    ClearOffers();
    Records records = OffersOfCatalogue();
    SortByCurrencyAndValue(records);
    for (const SpecialOfferData& record : records) {
        const bool isBig = HasBigFrame(Offers().size(), records.size(), _bigFramesCount);
        AddShopOffer(CreateOffer<CrewOffer>(SpecialOfferType::CrewOffer, record.NovaruKey, isBig), record,
                     CrewsExtensions::FindInfo(record.Id)->IsForVip());
    }
}

void CrewOffersController::PageChangedHandler(const std::string& page) {
    if (page != SpecialOffersPage::SPECIAL_OFFERS_PAGE_NAME) return;
    for (const auto& [id, offer] : Offers()) offer->UpdateItem();
}
