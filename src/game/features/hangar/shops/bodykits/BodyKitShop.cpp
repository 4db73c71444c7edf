#include "game/features/hangar/shops/bodykits/BodyKitShop.h"

#include <set>

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/bank/kits/views/KitsDetails.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/offers/SpecialOffersController.h"
#include "game/features/hangar/offers/frames/ShopOffer.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/boxes/HangarSaleBoxes.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/config/GameData.h"
#include "game/state/project/IHangar.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/buttons/GUIController.h"

using engine::On;
using namespace Novaru::Global::Messages;
using Novaru::Core::Crews::Views::CrewsVM;
using Novaru::SubCore::SpecialOffers::ShopOffer;

COMPONENT(BodyKitShop);

namespace {
constexpr double ENDLESS_SECONDS = 100'000'000;
}

const Bodykit* BodyKitShop::BodykitInView() const {
    const BodykitShopItemCell* cell = FindCell(_bodykitInViewId);
    return cell ? cell->GetItem<Bodykit>() : nullptr;
}

const ShopOffer* BodyKitShop::OfferInView() const { return Offers() ? Offers()->OfferFor(_bodykitInViewId) : nullptr; }

// ---- the page

void BodyKitShop::OnWake() {
    ShopOf::OnWake();
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<UnitInstalledMessage>().Subscribe(On<&BodyKitShop::OnUnitInstalled>(this));
    broker.Receive<HangarUnitGeometryLoadedMessage>().Subscribe(On<&BodyKitShop::OnUnitChanged>(this));
    broker.Receive<ModuleReceivedMessage>().Subscribe(On<&BodyKitShop::OnUnitChanged>(this));
}

/// The answer to an installation may come when the player has already gone on to this page.
void BodyKitShop::OnUnitInstalled() {
    if (!IsOpen()) return;
    FillPanel();  // prices depend on the unit
    SelectBodykit(_bodykitInViewId, true, false);
}

/// Tries the selected item on again, since a newly loaded model wears the installed one, and updates the bars after a
/// module's delivery.
void BodyKitShop::OnUnitChanged() {
    if (IsOpen()) ShowBodykit();
}

engine::Task<> BodyKitShop::ForcedFillPanel_Async() {
    if (Shop::CurrentVehicle) ShopOf::FillPanel();
    co_return;
}

void BodyKitShop::FillPanel() {
    ShopOf::FillPanel();
    MarkCells();
    if (_bodykitInViewId != 0 && !FindCell(_bodykitInViewId)) _bodykitInViewId = 1;
    if (BodykitShopItemCell* cell = FindCell(_bodykitInViewId)) cell->DisableItemAttentionArrow();
}

void BodyKitShop::OnOpened() {
    MenuController::SetActionBoxType(ActionBoxType::None);
    if (!Shop::CurrentVehicle) {
        ClearCells();
        return StayClosed();
    }
    GUIController& buttons = *GUIController::Instance;
    WhileEnabled(buttons.ListenButtonClick("btnRent", On<&BodyKitShop::OnRentClick>(this)));
    WhileEnabled(buttons.ListenButtonClick("btnResumeRenting", On<&BodyKitShop::OnResumeRentingClick>(this)));
    WhileEnabled(buttons.ListenButtonClick("btnBaseKitDetails", On<&BodyKitShop::OnBaseKitDetails>(this)));
    FillPanel();
    LogUnknownItem();
    WhileEnabled(IHangar::OnTimerTick->Add(On<&BodyKitShop::UpdateActionBoxState>(this)));
    if (CrewsVM::Instance) WhileEnabled(CrewsVM::Instance->UpdateStateEvent.Add(On<&BodyKitShop::ShowBodykit>(this)));
    ParameterMaxima::Instance->RecalcMaxStats(ComparingMode(), TargetMode());
    if (!FindCell(_bodykitInViewId)) _bodykitInViewId = CurrentBodykitId();
    if (!FindCell(_bodykitInViewId) && !Selectors().empty()) _bodykitInViewId = Selectors().begin()->first;
    SelectBodykit(_bodykitInViewId, true, false);
    MenuController::ShowUserInfo();
}

void BodyKitShop::LogUnknownItem() const {
    VehicleUpgrades& upgrades = Shop::CurrentVehicle->Upgrades();
    std::set<int> ids;
    for (const auto& rent : upgrades.OwnedCamouflages()) ids.insert(rent.Id());
    for (const auto& rent : upgrades.OwnedDecals()) ids.insert(rent.Id());
    for (int id : ids)
        if (IsOwned(id) && !FindCell(id))
            engine::LogWarning("[{}] The catalogue lacks the owned item {}", GuiPageName(), id);
}

void BodyKitShop::OnClosed() {
    EndBodykitTrial();
    MenuController::ShowUserInfo();
}

/// Does nothing for a unit that is not on the stand: its installed items are applied when its model is loaded.
void BodyKitShop::EndBodykitTrial() {
    if (Shop::CurrentVehicle && Shop::VehicleInViewId() == Shop::CurrentVehicleId()) TryOnBodykit(CurrentBodykitId());
}

// ---- selecting

void BodyKitShop::OnCellSelected(int itemId) {
    SelectBodyKit(itemId);
    _messageBrokerGlobal->Publish(BodyKitSelectedMessage{_bodykitInViewId});
}

void BodyKitShop::SelectBodykit(int itemId, bool immediately, bool playSound) {
    const BodykitShopItemCell* cell = IsOpen() ? FindCell(itemId) : nullptr;
    if (!cell) return;
    if (SelectToggle(cell->Toggle(), immediately) && playSound) Play(Sound::DecalSelect);
    _bodykitInViewId = itemId;
    ShowBodykit();
    OnSelected(itemId);
}

void BodyKitShop::ShowBodykit() {
    const Bodykit* item = BodykitInView();
    if (!item) return;
    TryOnBodykit(item->id);
    _comparedId = CurrentBodykitId();
    const auto current = _calculator->NewCalculationByCurrentUnit(CrewsVM::Instance.Get()).Calculate();
    FillGains(*_calculator, item->id);
    ParameterMaxima::Instance->CompareOnBars(current, _calculator->Calculate());
    ShowPrice(*item);
}

// ---- the box and the cells

/// Called once a second: counts the rent down, and updates the shop when it ends.
void BodyKitShop::UpdateActionBoxState() {
    if (!Shop::CurrentVehicle) return;
    MarkCells();
    if (_comparedId != CurrentBodykitId()) ShowBodykit();
    else if (const Bodykit* item = BodykitInView()) ShowPrice(*item);
}

void BodyKitShop::MarkCells() {
    using enum BodykitShopItemCell::Ownership;
    for (const auto& [id, cell] : Selectors())
        cell->SetOwnership(id == CurrentBodykitId() ? Worn : CanWear(id) ? Owned : BaseKitOf(id) ? InKit : None);
}

ActionBoxType BodyKitShop::BoxFor(const Bodykit& item) const {
    using enum ActionBoxType;
    if (item.id == CurrentBodykitId()) return Renting;
    if (CanWear(item.id)) return Rented;
    if (item.LockCondition()) return Inaccessible;
    if (item.Price() && OfferInView()) return RentSale;
    if (BaseKitOf(item.id)) return BaseKit;
    return item.Price() ? Rent : None;
}

void BodyKitShop::ShowPrice(const Bodykit& item) {
    using enum ActionBoxType;
    const MenuController& menu = *MenuController::Instance;
    const ActionBoxType type = BoxFor(item);
    MenuController::SetActionBoxType(type);
    MenuController::SetActionBoxHeading(item.description.substr(0, item.description.find('_')));
    if (type == Inaccessible) menu.inaccessibleBoxLabel->SetParameter(std::to_string(item.availabilityLevel));
    if (type == RentSale) menu.saleRentBox->SetDiscountPrice(OfferInView()->DiscountPrice());
    if (type == Rent || type == RentSale) {
        HangarRentBox& box = type == Rent ? *menu.rentBox : *menu.saleRentBox;
        box.SetPrice(*item.Price());
        box.SetBonusStatusText(item);
    } else if (type == Renting || type == Rented) {
        (type == Renting ? *menu.rentingBox : *menu.rentedBox).SetBonusStatusText(item);
        ShowRentingInfo();
    }
}

void BodyKitShop::ShowRentingInfo() {
    const PurchasedPattern* rent = GetOwned(_bodykitInViewId);
    const double seconds = rent ? rent->Deathtime() - GameData::CurrentTimeStamp() : ENDLESS_SECONDS;
    const double whole = rent ? rent->Lifetime() * Clock::HOUR_SECONDS : 0;
    const MenuController& menu = *MenuController::Instance;
    for (HangarRentingBox* box : std::array<HangarRentingBox*, 2>{menu.rentingBox.Get(), menu.rentedBox.Get()}) {
        box->SetRemain(engine::ToInt<std::int64_t>(seconds));
        box->SetProgress(whole > 0 ? float(seconds / whole) : 1);
    }
}

// ---- renting and installing

void BodyKitShop::OnBaseKitDetails() { KitsDetails::Show(BaseKitOf(_bodykitInViewId)); }

std::vector<Checkout::Field> BodyKitShop::ItemInView() const {
    return {{"tankId", Shop::CurrentVehicleId()}, {_bodykitFieldName, _bodykitInViewId}};
}

engine::Flow BodyKitShop::OnRentClick() {
    const Bodykit* item = BodykitInView();
    if (_checkout->IsBusy() || !item || item->id == CurrentBodykitId() || !item->Price()) co_return;
    if (item->isVip && !_checkout->RequireVip()) co_return;
    const ShopOffer* offer = OfferInView();
    const int itemId = item->id, discount = offer ? offer->Discount() : 0;
    const Checkout::Order order{.path = _rentPath,
                                .fields = ItemInView(),
                                .price = offer ? offer->DiscountPrice().value() : *item->Price(),
                                .button = MenuController::CurrentActionBox()->BtnBuy(),
                                .sound = Sound::Buying};
    if (!co_await _checkout->Place(order)) co_return;
    OnInstallSuccess();
    OnRentSuccess(itemId, discount);
}

engine::Flow BodyKitShop::OnResumeRentingClick() {
    if (_bodykitInViewId == CurrentBodykitId()) co_return;
    if (!CanWear(_bodykitInViewId)) co_return UpdateActionBoxState();
    const Checkout::Order order{
        .path = _installPath, .fields = ItemInView(), .button = MenuController::Instance->rentedBox->BtnBuy()};
    if (co_await _checkout->Place(order)) OnInstallSuccess();
}

/// The player may have selected another item by now, or left the page.
void BodyKitShop::OnInstallSuccess() {
    Play(Sound::ModuleInstall);
    if (!IsOpen()) return EndBodykitTrial();
    MarkCells();
    ShowBodykit();
}
