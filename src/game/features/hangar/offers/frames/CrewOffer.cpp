/*
 * Shows a discounted crew in an offer frame and leads to the crew page with that crew chosen. The
 * crew found by `SetShopItem` supplies the key for the ownership check, the prices, the picture
 * and the name. The frame is also updated when the crew shop has been filled.
 */
#include "game/features/hangar/offers/frames/CrewOffer.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Crews;
using Novaru::Global::Messages::CrewShopFilledMessage;
using Novaru::SubCore::SpecialOffers::CrewOffer;

COMPONENT(CrewOffer);

static constexpr std::string_view CREWS_PAGE = "CrewsShopWindow";

bool CrewOffer::IsOwned() const {
    return CrewsManager::Instance->Profile().ContainsUpgrade(CrewsExtensions::GetCrewKey(_crewShopItem.get()));
}

bool CrewOffer::IsInShop() const { return GUIPager::ActivePageName() == CREWS_PAGE; }

// Replaces the base's test instead of extending it: `IsPurchased` stands where the base has
// `IsOwned`, which is also true for a crew whose service has ended.
bool CrewOffer::IsOffered() const {
    const CrewInfo& crew = *_crewShopItem;
    return Remain() > 0 && !CrewsExtensions::IsPurchased(crew) && !crew.LockCondition() &&
           CrewsExtensions::IsForInstalledUnit(crew);
}

void CrewOffer::DoSubscription() {
    ShopOffer::DoSubscription();
    _messageBrokerGlobal->Receive<CrewShopFilledMessage>().Subscribe(engine::On(this, [this] { UpdateSaleSticker(); }));
}

void CrewOffer::SetShopItem() { _crewShopItem = CrewsExtensions::FindInfo(_id); }

void CrewOffer::SetPrice() {
    ShowPrices(CrewsExtensions::GetActualPrice(*_crewShopItem),
               CrewsExtensions::GetActualDiscountPrice(*_crewShopItem));
}

void CrewOffer::SetSprite() {
    // The frame supplies the pattern and the crew the number: a pattern `crew_{0}` with icon 7
    // gives `crew_7`.
    const std::string name = engine::Format(_offerFrame->FormatSpriteName(), _crewShopItem->IconNumber());
    _offerFrame->sprProduct->SetImage(Crews::CrewDisplay::FindPreview(name));
}

void CrewOffer::SetInfo() {
    // Starting from the raw `CrewName` leaves the label a text when no translation replaces it.
    std::string name = _crewShopItem->CrewName;
    Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, _crewShopItem->CrewName, name);
    _offerFrame->info->SetText(name);
}

void CrewOffer::BtnBuyClickHandler() {
    // The mode and the crew are set before the page is opened, so that it opens on this crew.
    Views::CrewsVM::Instance->SetIsSelectionMode(true);
    Views::CrewsVM::Instance->SetCurrent(_id);
    GUIPager::SetActivePage(CREWS_PAGE);
}
