#include "game/features/hangar/shops/bodykits/DecalShop.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/offers/DecalOffersController.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"

using namespace BankKits::BaseKit;
using namespace Novaru::Global::Messages;
using Novaru::SubCore::SpecialOffers::DecalOffersController;

COMPONENT(DecalShop);

void DecalShop::OnWake() {
    BodyKitShop::OnWake();
    Instance = this;
    _rentPath = RENT_PATH;
    _installPath = INSTALL_PATH;
    _bodykitFieldName = BODYKIT_FIELD_NAME;
}

ShopPage::ItemList DecalShop::ShopItems() const {
    const DecalPool::ItemList items = DecalPool::Current()->GetActualItems();
    return {items.begin(), items.end()};
}

std::shared_ptr<BaseKitModel> DecalShop::BaseKitOf(int itemId) const {
    return KitsManager::FindBaseKit(&BaseKitModel::DecalId, itemId);
}

void DecalShop::FillPanel() {
    BodyKitShop::FillPanel();
    _messageBrokerGlobal->Publish(DecalShopFilledMessage{});
}

const BodyKitShop::OffersController* DecalShop::Offers() const { return DecalOffersController::Instance.Get(); }

int DecalShop::CurrentBodykitId() const { return Shop::CurrentVehicle->Upgrades().DecalId(); }

const PurchasedPattern* DecalShop::GetOwned(int itemId) const {
    return Shop::CurrentVehicle->Upgrades().FindDecal(itemId);
}

void DecalShop::FillGains(Calculator& calculator, int itemId) const { calculator.FillDecalGains(itemId); }

void DecalShop::TryOnBodykit(int itemId) {
    const std::shared_ptr<Decal> weapon = DecalPool::Find(itemId);
    Shop::CurrentVehicle->TryOnDecal(weapon ? weapon : DecalPool::Find(VehicleUpgrades::STANDARD_DECAL));
}

bool DecalShop::IsStandard(int itemId) const { return itemId == VehicleUpgrades::STANDARD_DECAL; }

void DecalShop::OnRentSuccess(int itemId, int discount) {
    SignalManager::Bus->TryFire(DecalBoughtSignal{{itemId}, discount});
}
