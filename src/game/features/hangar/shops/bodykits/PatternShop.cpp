/*
 * Feeds the common body kit page with camouflage patterns. The items come from PatternPool and the
 * offers from PatternOffersController, while the worn and the owned patterns are read from the
 * upgrades of Shop::CurrentVehicle, so those answers hold for that vehicle alone. Filling the
 * panel, selecting and renting are announced on the global broker.
 */
#include "game/features/hangar/shops/bodykits/PatternShop.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/offers/PatternOffersController.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"

using namespace BankKits::BaseKit;
using namespace Novaru::Global::Messages;
using Novaru::SubCore::SpecialOffers::PatternOffersController;

COMPONENT(PatternShop);

void PatternShop::OnWake() {
    BodyKitShop::OnWake();
    Instance = this;
    // These inherited fields carry the constants to the base's code, which has no access to the
    // statics of a subclass.
    _rentPath = RENT_PATH;
    _installPath = INSTALL_PATH;
    _bodykitFieldName = BODYKIT_FIELD_NAME;
}

ShopPage::ItemList PatternShop::ShopItems() const {
    const PatternPool::ItemList items = PatternPool::Current()->GetActualItems();
    // Built from iterators, so the two list types need convertible elements but not be the same.
    return {items.begin(), items.end()};
}

std::shared_ptr<BaseKitModel> PatternShop::BaseKitOf(int itemId) const {
    // The pointer to member picks the kit field that is matched; BaseKitShopItemCell searches by
    // UnitId in the same way.
    return KitsManager::FindBaseKit(&BaseKitModel::CamouflageId, itemId);
}

void PatternShop::FillPanel() {
    BodyKitShop::FillPanel();
    // Sent after the base has filled the panel, so that a listener does not act on a half-filled
    // one.
    _messageBrokerGlobal->Publish(PatternShopFilledMessage{});
}

const BodyKitShop::OffersController* PatternShop::Offers() const { return PatternOffersController::Instance.Get(); }

int PatternShop::CurrentBodykitId() const { return Shop::CurrentVehicle->Upgrades().CamouflageId(); }

const PurchasedPattern* PatternShop::GetOwned(int itemId) const {
    return Shop::CurrentVehicle->Upgrades().FindCamouflage(itemId);
}

void PatternShop::FillGains(Calculator& calculator, int itemId) const { calculator.FillPatternGains(itemId); }

void PatternShop::TryOnBodykit(int itemId) { Shop::CurrentVehicle->TryOnCamouflage(PatternPool::Find(itemId)); }

void PatternShop::OnSelected(int itemId) { _messageBrokerGlobal->Publish(PatternSelectedMessage{itemId}); }

void PatternShop::OnRentSuccess(int itemId, int discount) {
    // The signal carries the discount as well; the message below carries just the id.
    SignalManager::Bus->TryFire(CamouflageBoughtSignal{{itemId}, discount});
    _messageBrokerGlobal->Publish(CamouflageBoughtMessage{itemId});
}
