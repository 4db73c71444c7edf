/*
 * Offers one unit at a reduced price and keeps the unit shop in step with that offer. SetShopItem
 * finds the unit by the offer's id; the price, the name and the coming-soon check read the stored
 * item, so it has to run before them. The buy button makes no purchase itself but leads the player
 * to the unit's cell in the shop.
 */
#include "game/features/hangar/offers/frames/VehicleOffer.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/prices/Discounts.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Global::Messages::UnitShopFilledMessage;
using Novaru::SubCore::SpecialOffers::VehicleOffer;

COMPONENT(VehicleOffer);

bool VehicleOffer::IsOwned() const { return _profileInfo->vehicleUpgrades.contains(_id); }

bool VehicleOffer::IsInShop() const { return VehicleShop::Instance && VehicleShop::Instance->IsInShop(); }

// The stored item is read only if the base class still offers the unit.
bool VehicleOffer::IsOffered() const { return ShopOffer::IsOffered() && !_vehicleShopItem->IsComingSoon(); }

void VehicleOffer::DoSubscription() {
    ShopOffer::DoSubscription();
    _messageBrokerGlobal->Receive<UnitShopFilledMessage>().Subscribe(
        engine::On<&VehicleOffer::UpdateSaleSticker>(this));
}

/// The unit shop replaces its cells often, so the cell is looked up each time.
void VehicleOffer::UpdateItem() {
    // Done before the base update, so that _itemCell already holds the current cell there. If no
    // cell is found, the former one stays.
    if (VehicleShopItemCell* cell = VehicleShop::FindCell(_id)) _itemCell = cell;
    ShopOffer::UpdateItem();
    // When the offer has ended while the player looks at this very unit in the shop, its price is
    // shown again. Other units in view and owned units are left alone.
    if (Remain() < 1 && IsInShop() && Shop::VehicleInViewId() == _id && !IsOwned()) MenuController::ShowVehiclePrice();
}

void VehicleOffer::SetShopItem() { _vehicleShopItem = VehiclePool::Find(_id); }

void VehicleOffer::SetPrice() {
    const Price full = _vehicleShopItem->price.value();
    // Only the amount is reduced; the currency stays that of the full price.
    ShowPrices(full, Price(Discounts::OffUnit(full.value, Discount()), full.currency));
}

void VehicleOffer::SetSprite() {
    // Without a model for this id the frame keeps the picture it has.
    if (const HangarVehicle* model = HangarVehiclesHolder::Instance->GetByIdOrDefault(_id))
        _offerFrame->sprProduct->SetImage(ItemPictures::OfSoldier(model->TechnicalName()));
}

void VehicleOffer::SetInfo() {
    _offerFrame->info->SetText(Localizer::Instance->GetText(_vehicleShopItem->vehicleName));
}

void VehicleOffer::BtnBuyClickHandler() {
    GUIPager::SetActivePage("VehicleShopWindow");
    // Clicking the cell's toggle selects the unit as a tap would. If the shop has no cell for it,
    // just the page opens.
    if (const VehicleShopItemCell* cell = VehicleShop::FindCell(_id)) cell->Toggle().Click();
}
