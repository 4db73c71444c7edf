/*
 * Runs the frame of a discounted body kit whose price, ownership and bonus text depend on the
 * current unit. When the shop has filled its cells, `UpdateSaleSticker` picks up the item's new
 * cell and calls `UpdateItem`, which either refreshes the frame and rejoins the timer or leaves it
 * through `ResetItem`.
 */
#include "game/features/hangar/offers/frames/PatternOffer.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/prices/Discounts.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Global::Messages::PatternShopFilledMessage;
using Novaru::SubCore::SpecialOffers::PatternOffer;

COMPONENT(PatternOffer);

// ---- what a weapon's offer does otherwise

BodyKitShop* PatternOffer::ItsShop() const { return PatternShop::Instance.Get(); }

void PatternOffer::SubscribeToShop() {
    _messageBrokerGlobal->Receive<PatternShopFilledMessage>().Subscribe(
        engine::On<&PatternOffer::UpdateSaleSticker>(this));
}

void PatternOffer::SetShopItem() {
    _bodykit = PatternPool::Find(_id);
    _bodykitBonusFormatter = std::make_unique<PatternBonusFormatter>();
}

void PatternOffer::SetSprite() {
    const auto& icon = _bodykit->IconSprite();
    _offerFrame->sprProduct->SetImage(icon ? icon->Image() : ItemPictures::OfPattern(*PatternPool::Find(_id)));
}

// ---- the frame

void PatternOffer::DoSubscription() {
    // The base keeps its refresh on loaded shop info; only the shop's own message varies between
    // derived offers.
    ShopOffer::DoSubscription();
    SubscribeToShop();
}

void PatternOffer::SetPrice() {
    const auto full = _bodykit->Price();
    // `transform` keeps a missing price missing, so a kit without a price for the current unit
    // gets no `DiscountPrice` and is not offered.
    ShowPrices(full, full.transform([this](const Price& price) {
        return Price(Discounts::OffBodykit(price.value, Discount()), price.currency);
    }));
}

void PatternOffer::SetInfo() {
    const std::string& description = _bodykit->description;
    // The text before the first underscore is the label's key: `flame_12` gives `flame`. Without
    // an underscore the whole description is used.
    _offerFrame->lblName->SetKey(description.substr(0, description.find('_')));
    if (Shop::CurrentVehicle) _offerFrame->info->SetText(_bodykitBonusFormatter->GetFormattedBonus(*_bodykit));
}

void PatternOffer::OnLanguageChangeMessageHandler() {
    // The names are renewed first, so any text the base handler rebuilds already uses the new
    // language.
    _bodykitBonusFormatter->UpdateLocalizedParametersNames();
    ShopOffer::OnLanguageChangeMessageHandler();
}

// ---- the shop

bool PatternOffer::IsOwned() const { return Shop::CurrentVehicle && ItsShop() && ItsShop()->IsOwned(_id); }

bool PatternOffer::IsInShop() const { return ItsShop() && ItsShop()->IsInShop(); }

void PatternOffer::UpdateItem() {
    // The base call must come first: it recomputes the discounted price for the current unit, and
    // `IsOffered` depends on it.
    ShopOffer::UpdateItem();
    if (!IsOffered()) return ResetItem();
    SetInfo();
    SubscribeOnTimer();  // it has left the tick if the item was owned
}

void PatternOffer::ResetItem() {
    UnsubscribeFromTimer();
    // The action box is updated only if time has run out on an unowned kit that is in view in its
    // open shop. `IsInShop` is false when there is no shop, so it has to precede the calls on
    // `ItsShop()`.
    if (Remain() < 1 && !IsOwned() && IsInShop() && ItsShop()->BodyKitInViewId() == _id)
        ItsShop()->UpdateActionBoxState();
}

void PatternOffer::UpdateSaleSticker() {
    // If the table has no cell for this id, the earlier reference is kept.
    if (BodykitShopItemCell* cell = BodyKitShop::FindCell(_id)) _itemCell = cell;
    UpdateItem();
}

/// A shop fills the shared table of cells while it opens, so the cell is its own.
void PatternOffer::BtnBuyClickHandler() {
    GUIPager::SetActivePage(ItsShop()->GuiPageName());
    // Looked up only after the page change, and only if the shop did open. Otherwise, or without a
    // cell, nothing is selected.
    if (const BodykitShopItemCell* cell = IsInShop() ? BodyKitShop::FindCell(_id) : nullptr) cell->Toggle().Click();
}
