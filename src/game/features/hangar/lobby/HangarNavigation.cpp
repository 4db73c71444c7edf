#include "game/features/hangar/lobby/HangarNavigation.h"

#include "engine/interface/Hand.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/lobby/HangarQuit.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/squads/InviteMessage.h"
#include "game/features/loading/Busy.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/input/Input.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Build.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;
using Sound = PlaySoundMessage::ButtonSounds;

COMPONENT(HangarNavigation, _quitting, _userInfo, _bankCurrencyToggle);

namespace {
constexpr int INSTALL_PRIORITY = 3;
constexpr double HOLD_SECONDS = 0.1;
constexpr int VIP_SHOP_TAB = 1;

/// Behind the loading overlay the key would open pages and the quit question over the battle that is being loaded.
bool TakesBackKey(std::string_view page) {
    if (NovaruSplashScreen::IsShowed() || Busy::IsOn()) return false;
    // An invitation takes the key itself, as a message with a button does.
    if (InviteMessage::IsShown()) return false;
    const bool hasAnswer = MessageBox::IsShown() && MessageBox::Instance->Data().type != MessageBoxType::Hard;
    if (page == GUIPager::MAIN_MENU) return !SocialSettings::IsWebPlatform() && !hasAnswer;
    return page != "EnterName" && page != "DailyBonus" && page != "UpdateGame" && !MessageBox::IsShown();
}

bool CanEnterVipShop() {
    if (RightPanel::Instance && RightPanel::Instance->IsSwiping()) return false;
    return VipShopPage::IsReady();
}

std::string PhraseFor(HangarNavigation::DesiredItem item) {
    using enum HangarNavigation::DesiredItem;
    switch (item) {
        case Unit: return Localizer::Instance->GetText("thisTankAvailable");
        case Pattern: return Localizer::Instance->GetText("thisPatternAvailable");
        case Decal: return Localizer::Instance->GetText("thisDecalAvailable");
        default: return "";
    }
}
}  // namespace

// ---- back

void HangarNavigation::OnEnabled() {
    _holdMainMenuButtons = false;
    Dispatcher::Subscribe(EventId::WeaponWeared, engine::On<&HangarNavigation::HoldMainMenuButtons>(this),
                          INSTALL_PRIORITY);
}

void HangarNavigation::OnDisabled() {
    Dispatcher::Unsubscribe(EventId::WeaponWeared, engine::On<&HangarNavigation::HoldMainMenuButtons>(this));
}

engine::Flow HangarNavigation::HoldMainMenuButtons() {
    _holdMainMenuButtons = true;
    co_await engine::Seconds(HOLD_SECONDS);
    _holdMainMenuButtons = false;
}

bool HangarNavigation::TakeBackKey() {
    if (MessageBox::IsShown() || InviteMessage::IsShown() || !Novaru::Input::GetButtonDown("Back")) return false;
    return std::exchange(*_takenBackKeyFrame, engine::Time().frame) != engine::Time().frame;
}

/// Who presses the key on the loading overlay, and goes on as it vanishes, has not seen the page that he would leave.
void HangarNavigation::OnLateFrame() {
    if (NovaruSplashScreen::IsShowed()) _coveredUntil = engine::Time().unscaled;
    if (!Novaru::Input::GetButtonDown("Back")) return;
    const bool isMeant = ui::Hand::Note().IsFor(_coveredUntil);
    if (!isMeant || *_takenBackKeyFrame == engine::Time().frame || !GUIPager::HasInstance()) return;
    if (TakesBackKey(GUIPager::ActivePageName())) OnBackClick();
}

void HangarNavigation::OnBackClick() {
    if (_holdMainMenuButtons) return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Back});

    const std::string page = GUIPager::ActivePageName();
    if (page != GUIPager::MAIN_MENU || SocialSettings::IsWebPlatform() || HangarState::Current->isWaitingForSaving)
        return GoBack(page);
    _quitting->Ask();
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Back});
}

void HangarNavigation::GoBack(const std::string& page) {
    if (page == "Chat" && ChatManager::Instance && ChatManager::Instance->IsFriendChatPageShown())
        return ChatManager::Instance->SwitchToFriendsTab();
    OnGoingBack.Raise(page);
    if (page == "BattleSettings")
        return GUIPager::SetActivePage("Settings", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    GUIPager::Back();
}

// ---- the bank and the VIP shop

void HangarNavigation::GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired) {
    if (!Bank::IsReady()) return Log::Error("Bank is not initialized;", true);
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Common});
    Bank::Open(*_bankCurrencyToggle, tab, addToHistory, voiceRequired);
}

void HangarNavigation::GoToBank(Novaru::Core::Prices::Common::PriceCurrency currency, bool addToHistory,
                                bool voiceRequired) {
    GoToBank(Bank::CurrencyToTab(currency, *_messageBrokerGlobal), addToHistory, voiceRequired);
}

void HangarNavigation::NavigateToVipShop(bool showQuestion, engine::Callback<> onNo, engine::Callback<> onYes) {
    if (!CanEnterVipShop()) return;
    if (!showQuestion) return PassEnterToVipShop();
    AskForVipShop(Localizer::Instance->GetText("onlyForVip"), onNo, onYes);
}

void HangarNavigation::VipShop(DesiredItem item) {
    if (!CanEnterVipShop()) return;
    if (item == DesiredItem::None) return PassEnterToVipShop();
    AskForVipShop(fmt::format("{0} {1}", PhraseFor(item), Localizer::Instance->GetText("onlyForVip")), {}, {});
}

engine::Flow HangarNavigation::AskForVipShop(std::string question, engine::Callback<> onNo, engine::Callback<> onYes) {
    if (!co_await MessageBox::Ask(question)) co_return onNo();
    onYes();
    PassEnterToVipShop();
}

void HangarNavigation::PassEnterToVipShop() {
    GUIPager::SetActivePage("VipAccountShop", {.ShowBlackAlphaLayer = true});
    _bankCurrencyToggle->SetIndex(VIP_SHOP_TAB);
}

// ---- on the main menu again

void HangarNavigation::PageChangedMessageHandler(const PageChangedMessage& message) {
    if (message.ActivePageName != GUIPager::MAIN_MENU) return;
    GUIPager::ClearHistory();
    _userInfo->SetActiveDoubleExpText(_profileInfo->CurrentVehicle());
    if (MessageBox::IsShown() && ScoresController::Instance) ScoresController::Instance->SetActive(false);

    const std::string& previous = message.PreviousPageName;
    if (previous.empty()) return;
    if (previous == "VehicleShopWindow") RestoreWeaponIfLost();
    ModuleShop::Instance->CheckIfModuleUpgradePossible();
    ShopPage::CheckRecentlyUnblockedItems();
    if (previous == "Bank" || previous == "FreeTankDetails") ShowCurrentUnitAnew();
}

void HangarNavigation::RestoreWeaponIfLost() {
    if (platform::Build().target != platform::Target::IOS) return;
    if (VehicleShop::NeedsWeaponRestore()) _soldierWeapon->RestoreWeaponAfterShopExit(UntilDestroyed());
}

/// A unit may have been bought, or come with a kit.
void HangarNavigation::ShowCurrentUnitAnew() {
    using enum Shop::ItemType;
    ParameterMaxima::Instance->RecalcMaxStats(Vehicle | Module, None);
    VehicleShop::Instance->ShowVehicle(Shop::CurrentVehicleId(), false, false);
}
