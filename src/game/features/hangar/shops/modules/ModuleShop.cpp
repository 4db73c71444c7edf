#include "game/features/hangar/shops/modules/ModuleShop.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"
#include "game/features/hangar/shops/modules/HangarModuleWindow.h"
#include "game/features/hangar/showcase/camera/HangarCameraController.h"
#include "game/features/soldier/Modules.h"
#include "game/state/catalogue/units/TankModules.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/buttons/GUIController.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::Core::Prices::Common;
using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Core::Crews::Views::CrewsVM;
using Novaru::Core::UnitsData::Common::ModuleType;
using Sound = PlaySoundMessage::ButtonSounds;

COMPONENT(ModuleShop, _moduleToggleGroup, _sprRecentlyUnblockedArrow, _lblInstalled);

namespace {

constexpr double MINUTE = 60;

VehicleUpgrades& Upgrades() { return Shop::CurrentVehicle->Upgrades(); }

int MaxLevel(ModuleType type) { return Shop::CurrentVehicle->Info().GetMaxUpgradeLevel(type); }

bool IsUpgradable(ModuleType type) { return Upgrades().GetModuleLevel(type) < MaxLevel(type); }

std::optional<Price> PriceOf(ModuleType type, int level) {
    const TankModuleInfos::Module* module = TankModules::Find(type);
    const std::optional<int> silver = module ? module->GetPrice(level) : std::nullopt;
    if (silver) return Price(*silver, PriceCurrency::Silver);
    engine::LogWarning("[ModuleShop] The catalogue has no price for level {} of {}", level, engine::NameOf(type));
    return {};
}

void LogShortDeliveryLists() {
    const TankModuleInfos& catalogue = *TankModuleInfos::Instance;
    const int levels = std::ranges::max(Modules::TYPES | std::views::transform(MaxLevel));
    if (std::ssize(catalogue.inventionTime) < levels)
        engine::LogWarning("[ModuleShop] The catalogue lacks delivery times for some of the {} levels", levels);
    if (catalogue.speedupPrices.size() < catalogue.inventionTime.size())
        engine::LogWarning("[ModuleShop] The catalogue lacks quick prices for some delivery times");
}

/// A clock marks a delivery, and a plus a possible upgrade.
void UpdateArrowSprite(ui::Sprite& arrow, bool isAwaitingModule, bool isUpgradable) {
    arrow.Owner().SetActive(isAwaitingModule || isUpgradable);
    arrow.SetImage(isAwaitingModule ? "time" : "add");
    arrow.SetColor(ui::Color(isAwaitingModule ? "attention" : "good"));
}

}  // namespace

// ---- the page

void ModuleShop::OnWake() {
    Instance = this;
    IModuleReceiver::Current = this;
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&ModuleShop::OnProfileLoaded>(this));
    broker.Receive<ShopInfoLoadedFromServerMessage>().Subscribe(On<&ModuleShop::Refresh>(this));
    HangarModuleWindow::OnLevelChange->Add(On<&ModuleShop::OnModuleLevelChanged>(this));
    _moduleToggleGroup->onChange.Add(On<&ModuleShop::OnModuleInFocusChange>(this));
}

void ModuleShop::OnOpened() {
    MenuController::SetActionBoxType(ActionBoxType::None);
    if (!Shop::CurrentVehicle) return StayClosed();
    LogShortDeliveryLists();
    _installedKeyOfUnits = _lblInstalled->Key();
    _lblInstalled->SetKey("lblShopInUse");
    WhileEnabled(GUIController::Instance->ListenButtonClick("btnBuy", On<&ModuleShop::OnBuyClick>(this)));
    WhileEnabled(GUIController::Instance->ListenButtonClick("btnDeliver", On<&ModuleShop::OnDeliverClick>(this)));
    WhileEnabled(IHangar::OnTimerTick->Add(On<&ModuleShop::ShowDeliveryInfo>(this)));
    if (CrewsVM::Instance) WhileEnabled(CrewsVM::Instance->UpdateStateEvent.Add(On<&ModuleShop::Refresh>(this)));
    ParameterMaxima::Instance->RecalcMaxStats(Shop::ItemType::All, Shop::ItemType::None);
    ModuleClick(ModuleType::Cannon);
    FocusOnAwaitedModule();
    ShowUpgradeArrowsOnEachModule();
}

void ModuleShop::OnClosed() { _lblInstalled->SetKey(_installedKeyOfUnits); }

void ModuleShop::Refresh() {
    if (!Shop::CurrentVehicle) return;
    ModuleClick(_moduleInView);
    CheckIfModuleUpgradePossible();
    ShowUpgradeArrowsOnEachModule();
}

// ---- selecting

void ModuleShop::OnModuleInFocusChange() {
    const ModuleType type = Modules::TYPES.at(std::size_t(_moduleToggleGroup->Index()));
    if (type != _moduleInView) ModuleClick(type);
}

void ModuleShop::ModuleClick(ModuleType type) {
    const auto found = std::ranges::find(Modules::TYPES, type);
    if (!IsOpen() || found == Modules::TYPES.end()) return;
    _moduleInView = type;
    _moduleToggleGroup->SetIndex(int(found - Modules::TYPES.begin()));
    const int next = Upgrades().GetModuleLevel(type) + 1;
    HangarModuleWindow::SetData(type, next, std::min(next, MaxLevel(type)));
    if (HangarCameraController::Instance) HangarCameraController::Instance->OnModuleClicked(type);
}

void ModuleShop::FocusOnAwaitedModule() {
    if (Shop::CurrentVehicle) ModuleClick(Upgrades().awaitedModule);
}

void ModuleShop::OnModuleLevelChanged(ModuleType type, int level) {
    UpdateParametersBars(type, level);
    if (level <= Upgrades().GetModuleLevel(type)) return MenuController::SetActionBoxType(ActionBoxType::Installed);
    if (type == Upgrades().awaitedModule) {
        MenuController::SetActionBoxType(ActionBoxType::Deliver);
        return ShowDeliveryInfo();
    }
    const std::optional<Price> price = PriceOf(type, level);
    MenuController::SetActionBoxType(price ? ActionBoxType::Buy : ActionBoxType::None);
    if (price) MenuController::Instance->buyingBox->SetPrice(*price);
}

void ModuleShop::UpdateParametersBars(ModuleType type, int level) {
    const auto current = _calculator->NewCalculationByCurrentUnit(CrewsVM::Instance.Get()).Calculate();
    _calculator->FillModuleGain(Shop::CurrentVehicle->Info(), Upgrades(), type, level);
    ParameterMaxima::Instance->CompareOnBars(current, _calculator->Calculate());
}

void ModuleShop::ShowDeliveryInfo() {
    if (!Shop::CurrentVehicle || Upgrades().awaitedModule == ModuleType::None) return;
    const double seconds = std::max(Upgrades().moduleReadyTime - GameData::CurrentTimeStamp(), 0.0);
    const int level = Upgrades().GetModuleLevel(Upgrades().awaitedModule);
    const double whole = TankModuleInfos::Instance->DeliveryMinutes(level) * MINUTE;
    const std::optional<int> gold = TankModuleInfos::GetQuickDeliveryPrice(float(seconds / MINUTE));
    HangarDeliverBox& box = *MenuController::Instance->deliverBox;
    box.SetPrice(Price(gold.value_or(0), PriceCurrency::Gold));
    box.SetButtonActivated(gold && !_checkout->IsBusy());
    box.SetRemain(engine::ToInt<std::int64_t>(seconds));
    box.SetProgress(whole > 0 ? float(1 - seconds / whole) : 1);
}

// ---- the marks

void ModuleShop::CheckIfModuleUpgradePossible() {
    if (!Shop::CurrentVehicle) return;
    UpdateArrowSprite(*_sprRecentlyUnblockedArrow, Upgrades().awaitedModule != ModuleType::None,
                      std::ranges::any_of(Modules::TYPES, IsUpgradable));
}

void ModuleShop::ShowUpgradeArrowsOnEachModule() {
    const ModuleType awaited = Upgrades().awaitedModule;
    for (ModuleType type : Modules::TYPES) {
        const engine::SceneObject& button =
            *_moduleToggleGroup->Owner().Below(fmt::format("btn{0}", engine::NameOf(type)));
        button.Below("lblModuleLevel")
            ->Get<ui::TextMesh>()
            ->SetText(fmt::format("{} / {}", Upgrades().GetModuleLevel(type), MaxLevel(type)));
        UpdateArrowSprite(*button.Below("sprUpgrade")->Get<ui::Sprite>(), type == awaited,
                          awaited == ModuleType::None && IsUpgradable(type));
    }
}

// ---- buying

engine::Flow ModuleShop::OnBuyClick() {
    if (_checkout->IsBusy()) co_return;
    if (Upgrades().awaitedModule != ModuleType::None) {
        co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("WaitForModule"));
        co_return FocusOnAwaitedModule();
    }
    const ModuleType type = _moduleInView;
    const int level = HangarModuleWindow::Level();
    const std::optional<Price> price = PriceOf(type, level);
    if (!price) co_return;
    const Checkout::Order order{.path = "/shop/buyModule",
                                .fields = {{"tankId", Shop::CurrentVehicleId()},
                                           {"module", std::string(engine::NameOf(type))},
                                           {"level", level}},
                                .price = price,
                                .button = MenuController::Instance->buyingBox->BtnBuy(),
                                .sound = Sound::Buying};
    if (co_await _checkout->Place(order)) OnBought(type, level);
    else FocusOnAwaitedModule();
}

void ModuleShop::OnBought(ModuleType type, int level) {
    Refresh();
    SignalManager::Bus->Fire(AdvertisementModuleBoughtSignal{});
    MenuController::ShowUserInfo();
    SignalManager::Bus->TryFire(ModuleBoughtSignal{std::string(engine::NameOf(type)), level});
    _messageBrokerGlobal->Publish(ModuleBoughtMessage{int(type), level});
}

// ---- delivering

/// The unit's own countdown continues, so the module arrives on time even if the request fails.
engine::Flow ModuleShop::OnDeliverClick() {
    const HangarDeliverBox& box = *MenuController::Instance->deliverBox;
    const ModuleType type = Upgrades().awaitedModule;
    if (_checkout->IsBusy() || type == ModuleType::None) co_return;
    const int unitId = Shop::CurrentVehicleId();
    const Checkout::Order order{.path = "/shop/deliverModule",
                                .fields = {{"tankId", unitId}},
                                .price = box.Price(),
                                .button = box.BtnBuy(),
                                .sound = Sound::Buying};
    if (co_await _checkout->Place(order)) OnDelivered(unitId, type);
    else FocusOnAwaitedModule();
}

void ModuleShop::OnDelivered(int unitId, ModuleType type) {
    MenuController::ShowUserInfo();
    UserVehicle* unit = Shop::TryGetVehicle(unitId);
    if (!unit) return;
    SignalManager::Bus->TryFire(ModuleDeliveredSignal{{std::string(engine::NameOf(type)), unit->GetModuleLevel(type)}});
    ModuleReceived(*unit, type);
}

/// The current unit still has its former record: if the new one has the awaited level, the module has arrived.
void ModuleShop::OnProfileLoaded() {
    const auto* loaded = _profileInfo->vehicleUpgrades.Find(Shop::CurrentVehicleId());
    if (!loaded || !Shop::CurrentVehicle) return;
    const ModuleType awaited = Upgrades().awaitedModule;
    if ((*loaded)->GetModuleLevel(awaited) > Upgrades().GetModuleLevel(awaited)) Shop::CurrentVehicle->ReceiveModule();
}

void ModuleShop::ModuleReceived(UserVehicle& vehicle, ModuleType moduleType) {
    const std::tuple arrival(vehicle.Info().id, moduleType, vehicle.GetModuleLevel(moduleType));
    if (std::exchange(_lastArrival, arrival) == arrival) return;
    Refresh();
    _messageBrokerGlobal->Publish(ModuleReceivedMessage{vehicle.Info().id, int(moduleType)});
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::ModuleInstall});
}
