#include "game/features/hangar/shops/bodykits/BodyKitShop.h"

#include <set>

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/bank/kits/views/KitsDetails.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/offers/SpecialOffersController.h"
#include "game/features/hangar/offers/frames/ShopOffer.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/ShopCounter.h"
#include "game/features/hangar/shops/boxes/HangarSaleBoxes.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/buttons/GUIController.h"

using engine::On;
using namespace Novaru::Global::Messages;
using Novaru::Core::Crews::Views::CrewsVM;
using Novaru::Core::Network::NetworkEx::ExNetworkErrorShow;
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
    if (!_isShown) return;
    FillPanel();  // prices depend on the unit
    SelectBodykit(_bodykitInViewId, true, false);
}

/// A soldier who gets onto the stand late wears what is installed, and a module that arrives changes his bars.
void BodyKitShop::OnUnitChanged() {
    if (_isShown) ShowBodykit();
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
    if (!Shop::CurrentVehicle) return ClearCells();
    _isShown = true;
    GUIController::Instance->ListenButtonClick("btnRent", On<&BodyKitShop::OnRentClick>(this));
    GUIController::Instance->ListenButtonClick("btnResumeRenting", On<&BodyKitShop::OnResumeRentingClick>(this));
    GUIController::Instance->ListenButtonClick("btnBaseKitDetails", On<&BodyKitShop::OnBaseKitDetails>(this));
    FillPanel();
    LogUnknownItem();
    IHangar::OnTimerTick->Add(On<&BodyKitShop::UpdateActionBoxState>(this));
    if (CrewsVM::Instance) CrewsVM::Instance->UpdateStateEvent.Add(On<&BodyKitShop::ShowBodykit>(this));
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
    if (!std::exchange(_isShown, false)) return;
    GUIController::Instance->RemoveButtonClickListener("btnRent", On<&BodyKitShop::OnRentClick>(this));
    GUIController::Instance->RemoveButtonClickListener("btnResumeRenting",
                                                       On<&BodyKitShop::OnResumeRentingClick>(this));
    GUIController::Instance->RemoveButtonClickListener("btnBaseKitDetails", On<&BodyKitShop::OnBaseKitDetails>(this));
    IHangar::OnTimerTick->Remove(On<&BodyKitShop::UpdateActionBoxState>(this));
    if (CrewsVM::Instance) CrewsVM::Instance->UpdateStateEvent.Remove(On<&BodyKitShop::ShowBodykit>(this));
    EndBodykitTrial();
    MenuController::ShowUserInfo();
}

/// A unit that is not on the stand is dressed when it gets there.
void BodyKitShop::EndBodykitTrial() {
    if (Shop::CurrentVehicle && Shop::VehicleInViewId() == Shop::CurrentVehicleId()) TryOnBodykit(CurrentBodykitId());
}

// ---- selecting

void BodyKitShop::OnCellSelected(int itemId) {
    SelectBodyKit(itemId);
    _messageBrokerGlobal->Publish(BodyKitSelectedMessage{_bodykitInViewId});
}

void BodyKitShop::SelectBodykit(int itemId, bool immediately, bool playSound) {
    const BodykitShopItemCell* cell = _isShown ? FindCell(itemId) : nullptr;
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
    ShopCounter::CompareOnBars(current, _calculator->Calculate());
    ShowPrice(*item);
}

// ---- the box and the cells

/// Counts the rent down, and follows its end.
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

void BodyKitShop::OnRentClick() {
    const Bodykit* item = BodykitInView();
    if (HangarState::Current->isWaitingForSaving || !item || item->id == CurrentBodykitId() || !item->Price()) return;
    if (item->isVip && !ShopCounter::RequireVip()) return;
    const ShopOffer* offer = OfferInView();
    if (!ShopCounter::RequireMoney(offer ? offer->DiscountPrice().value() : *item->Price())) return;
    Play(Sound::Buying);
    Rent(item->id, offer ? offer->Discount() : 0);
}

engine::Flow BodyKitShop::Rent(int itemId, int discount) {
    if (!co_await Send(_rentPath, &*MenuController::Instance->rentBox)) co_return;
    OnInstallSuccess();
    OnRentSuccess(itemId, discount);
}

void BodyKitShop::OnResumeRentingClick() {
    if (_bodykitInViewId == CurrentBodykitId()) return;
    if (!CanWear(_bodykitInViewId)) return UpdateActionBoxState();
    Wear();
}

engine::Flow BodyKitShop::Wear() {
    if (co_await Send(_installPath, &*MenuController::Instance->rentedBox)) OnInstallSuccess();
}

/// False for a refusal, which is shown.
engine::Task<bool> BodyKitShop::Send(std::string path, engine::Ref<HangarBuyingBox> box) {
    const ShopCounter::Order order{path, Shop::CurrentVehicleId(), _bodykitFieldName, std::to_string(_bodykitInViewId)};
    const auto refusal = co_await ShopCounter::Send(&*_networkProcessor, order, box->BtnBuy(), UntilDestroyed());
    if (refusal) ExNetworkErrorShow(int(refusal->ServerError()));
    co_return !refusal;
}

/// The player may have selected another item by now, or left the page.
void BodyKitShop::OnInstallSuccess() {
    Play(Sound::ModuleInstall);
    if (!_isShown) return EndBodykitTrial();
    MarkCells();
    ShowBodykit();
}
