#include "game/features/hangar/shops/units/VehicleShop.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/features/analytics/AnalyticsEventParameters.h"
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/kits/views/KitsDetails.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/offers/CrewOffersController.h"
#include "game/features/hangar/offers/DecalOffersController.h"
#include "game/features/hangar/offers/PatternOffersController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/buttons/GUIController.h"

using namespace Novaru::Core::Network;
using namespace BankKits::BaseKit;
using namespace Novaru::Global::Messages;
using namespace Novaru::SubCore::SpecialOffers;
using engine::On;

COMPONENT(ShopOf<VehicleShopItemCell>);
COMPONENT(VehicleShop, _selectionBlocker);

namespace {

constexpr double LONGEST_SELECTION_PAUSE = 0.1;
constexpr int NO_DISCOUNT = -1;

/// The offers of patterns, weapons and crews follow the current unit.
void TellGearOffers(void (SpecialOffersController::*operation)()) {
    if (CrewOffersController::Instance) std::invoke(operation, *CrewOffersController::Instance);
    if (PatternOffersController::Instance) std::invoke(operation, *PatternOffersController::Instance);
    if (DecalOffersController::Instance) std::invoke(operation, *DecalOffersController::Instance);
}

}  // namespace

// ---- the page

void VehicleShop::OnWake() {
    ShopOf::OnWake();
    Instance = this;
}

ShopPage::ItemList VehicleShop::ShopItems() const {
    const VehiclePool::ItemList& units = VehiclePool::Known();
    return {units.begin(), units.end()};
}

std::shared_ptr<BaseKitModel> VehicleShop::BaseKitOf(int itemId) const {
    return KitsManager::FindBaseKit(&BaseKitModel::UnitId, itemId);
}

void VehicleShop::OnOpened() {
    if (CurrentSoldierWeapon::IsGuarded()) _soldierWeapon->EnsureCurrentWeaponLoadedAsync(UntilDestroyed());
    GUIController& buttons = *GUIController::Instance;
    WhileEnabled(buttons.ListenButtonClick("btnBuy", On<&VehicleShop::OnBuyClick>(this)));
    WhileEnabled(buttons.ListenButtonClick("btnInstall", On<&VehicleShop::OnInstallClick>(this)));
    WhileEnabled(buttons.ListenButtonClick("btnBaseKitDetails", On<&VehicleShop::OnBaseKitDetails>(this)));
    ShopOf::OnOpened();
    if (FindCell(Shop::VehicleInViewId())) SelectVehicle(Shop::VehicleInViewId(), true, false);
    else if (!Selectors().empty()) SelectVehicle(Selectors().begin()->first, true, false);
    _messageBrokerGlobal->Publish(UnitShopFilledMessage{});
}

void VehicleShop::OnClosed() {
    RememberWeapon();
    if (HangarBuyingBox* box = MenuController::CurrentActionBox()) box->SetIsProductVip(false);
    SelectVehicle(Shop::CurrentVehicleId());
    CheckStand();
    UnloadUnusedAssets();
    UnloadWeapons();
}

// ---- selecting

void VehicleShop::SelectVehicle(int unitId, bool immediately, bool playSound) {
    const VehicleShopItemCell* cell = FindCell(unitId);
    if (!cell) return;
    const bool isAnother = SelectToggle(cell->Toggle(), immediately);
    ShowVehicle(unitId, true, playSound && isAnother);
    MenuController::Instance->SetActiveDoubleExpText(unitId);
    _messageBrokerGlobal->Publish(UnitSelectedMessage{unitId});
    _selectionCts.Cancel();
    PauseSelection(_selectionCts.Token());
}

/// Keeps the cells from taking clicks until the selected unit is on the stand.
engine::Flow VehicleShop::PauseSelection(engine::CancelToken) {
    _selectionBlocker->SetActive(true);
    co_await engine::AnyOf(engine::Until([this] { return !_isSwitching; }), engine::Seconds(LONGEST_SELECTION_PAUSE));
    _selectionBlocker->SetActive(false);
}

void VehicleShop::MarkDoubleExp(int unitId) {
    if (VehicleShopItemCell* cell = FindCell(unitId)) cell->MarkDoubleExp();
}

// ---- buying

void VehicleShop::OnBaseKitDetails() { KitsDetails::Show(BaseKitOf(Shop::VehicleInViewId())); }

void VehicleShop::OnBuyClick() {
    const HangarBuyingBox* box = MenuController::CurrentActionBox();
    if (_checkout->IsBusy() || _isSwitching || !box) return;
    const int unitId = Shop::VehicleInViewId();
    if (box->IsProductVip() && !_checkout->RequireVip()) return SelectVehicle(unitId, true, false);
    BuyVehicle(unitId);
}

engine::Flow VehicleShop::BuyVehicle(int unitId) {
    const HangarBuyingBox& box = *MenuController::CurrentActionBox();
    const Checkout::Order order{
        .path = "/shop/buyTank", .fields = {{"tankId", unitId}}, .price = box.Price(), .button = box.BtnBuy()};
    if (co_await _checkout->Place(order)) OnBought(unitId);
}

void VehicleShop::OnBought(int unitId) {
    SignalManager::Bus->TryFire(VehicleBoughtSignal{{unitId}, NO_DISCOUNT});
    Play(Sound::Buying);
    MenuController::Instance->SetActiveDoubleExpText(Shop::VehicleInViewId());
    MarkDoubleExp(unitId);
    if (IsInShop()) MenuController::ShowVehiclePrice();
    TellGearOffers(&SpecialOffersController::SubscribeOnTickSaleSticker);
    _messageBrokerGlobal->Publish(UnitBoughtMessage{unitId});
    FirebaseAnalyticsWrapper::LogEvent(AnalyticsEventParameters()
                                           .SetCategory(AnalyticsEnums::Category::VehicleBuying)
                                           .SetAction(AnalyticsEnums::Action::Bought)
                                           .SetLabel(AnalyticsEnums::Subject::VehicleID, std::to_string(unitId))
                                           .SetValue(_profileInfo->Level()));
    HangarWeaponsHolder::Instance->ForceUpdateIK();
}

engine::Flow VehicleShop::GetFirstGun() {
    const Checkout::Order order{
        .path = "/shop/buyDecal",
        .fields = {{"tankId", Shop::VehicleInViewId()}, {"decalId", VehicleUpgrades::STANDARD_DECAL}},
        .isQuiet = true};
    co_await _checkout->Place(order);
}

// ---- installing

void VehicleShop::OnInstallClick() {
    if (!_isSwitching) InstallVehicle(Shop::VehicleInViewId());
}

engine::Flow VehicleShop::InstallVehicle(int unitId) {
    Dispatcher::Send(EventId::WeaponWeared, EventInfo_B(true));
    Play(Sound::SoldierInstall);
    const Checkout::Order order{.path = "/shop/installTank",
                                .fields = {{"tankId", unitId}},
                                .button = MenuController::Instance->installBoxUpDown};
    if (co_await _checkout->Place(order)) OnInstalled();
}

void VehicleShop::OnInstalled() {
    const int unitId = Shop::CurrentVehicleId();
    if (const VehicleShopItemCell* cell = FindCell(unitId)) SelectToggle(cell->Toggle(), false);
    ShowVehicle(unitId, IsInShop(), false);
    MenuController::Instance->SetActiveDoubleExpText(unitId);
    TellGearOffers(&SpecialOffersController::RefreshOffers);
    _messageBrokerGlobal->Publish(UnitInstalledMessage{unitId});
    if (ModuleShop::Instance) ModuleShop::Instance->CheckIfModuleUpgradePossible();
}
