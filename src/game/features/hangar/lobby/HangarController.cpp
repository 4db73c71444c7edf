/*
 * Brings the hangar up in a fixed order and records the visit when it closes. Waking publishes the
 * static references and leaves for the loading scene if the server's data is missing; otherwise
 * one flow subscribes to messages while another waits for the pager, loads the shops, shows the
 * player's data, announces the start and opens the first screen. _hasServerData, read once on
 * waking, decides whether the start-up and the closing steps run, and FirstEnter separates a first
 * entry from later ones.
 */
#include "game/features/hangar/lobby/HangarController.h"

#include "engine/graphics/Screen.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/lobby/ActionBoxes.h"
#include "game/features/hangar/lobby/HangarAfterBattle.h"
#include "game/features/hangar/lobby/HangarBackgroundWork.h"
#include "game/features/hangar/lobby/HangarButtons.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/lobby/HangarQuit.h"
#include "game/features/hangar/lobby/HangarTimer.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"
#include "game/features/loading/Loading.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/FuelTank.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/framerate/HurriedFrames.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Device.h"

using namespace HangarBackgroundWork;
using namespace Novaru::Global::Messages;
using engine::LogInfo;

COMPONENT(HangarController, _buttons, _navigation, _quitting, _timer, _afterBattle, _userInfo, _fuelBarManager,
          _guiCamera, _demoVersion);

namespace {
constexpr int LOW_MEMORY_MB = 4096;
constexpr auto PACK_PURCHASE_KEY = "PendingPackPurchase", PACK_ID_KEY = "PendingPackId";

void LogBoot(std::string_view step) { LogInfo("[BOOT] {} at {:.3f}s", step, engine::Time().real); }

// A reported size of 0 is not treated as low memory, while exactly 4096 MB is.
bool IsLowMemoryDevice() { return platform::Device().memoryMB > 0 && platform::Device().memoryMB <= LOW_MEMORY_MB; }

void HideOverlay() {
    NovaruSplashScreen::SetActive(false);
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
}
}  // namespace

// ---- waking

void HangarController::OnWake() {
    LogBoot("HangarController wakes");
    // These references are set before the check of the server's data, so they are set even in a
    // hangar that is left at once.
    Instance = this;
    HangarState::Current = this;
    IGameScene::Hangar = this;
    IHangar::Current = this;
    WheelOfFortuneData::Init(*_instantiator, UntilDestroyed());
    engine::Runtime::Current().onFocus.Add(engine::On<&HangarController::OnApplicationFocus>(this));

    // Kept in a field because OnStart and OnDestroyed must act on the same answer, even if the
    // data arrives in the meantime.
    _hasServerData = _gameData->ServerDataReceived();
    LogInfo("[HangarController] GameData.ServerDataReceived: {0}", engine::ToText(_hasServerData));
    if (!_hasServerData) {
        engine::LogWarning("[HangarController] Server data not received, going to loading scene");
        return Loading::gotoLoadingScene();
    }
    InitializeHeavyComponents();
    LogBoot("HangarController is awake");
}

// Not awaited by OnWake, so it runs alongside RealStart_Async. The subscriptions are made one
// frame after waking, the rest follows about a second later.
engine::Flow HangarController::InitializeHeavyComponents() {
    co_await engine::NextFrame();
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(
        engine::On<&HangarNavigation::PageChangedMessageHandler>(_navigation.Get()));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&HangarController::ProfileInfoLoadedFromServerMessageHandler>(this));
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&UserInfoPanel::ScaleLevelForLanguage>(_userInfo.Get()));

    co_await engine::Seconds(1);
    co_await engine::NextFrame();
    // StartRefuelling sets the same total from the other flow, and this call applies the maximum
    // as it stands by now.
    _fuelBarManager->SetTotalCanAmount(_profileInfo->MaxFuel());
    if (GUIPager::ActivePageName() != GUIPager::MAIN_MENU) _userInfo->HideDoubleExpText();  // else it is up to date
    LogInfo("[HangarController] Heavy components initialization completed");
}

// ---- the start-up

void HangarController::OnStart() {
    // The loading scene has already been requested, so none of the start-up may begin.
    if (!_hasServerData) return;
    LogBoot("HangarController starts");
    RealStart_Async();
}

// The main sequence. Each awaited step finishes before the next begins, so the announcement comes
// after the shop loading has ended and the user's data is shown, and the first screen comes after
// the overlay is gone.
engine::Flow HangarController::RealStart_Async() {
    LogBoot("HangarController.RealStart_Async started");
    HurryFramesUntil(GUIPager::HasInstance);  // the pager wakes each page in a separate frame
    co_await engine::Until(GUIPager::HasInstance);
    LogBoot("GUIPager.Instance initialized");
    _messageBrokerGlobal->Publish(AfterLocalizationLoadMessage{});
    co_await engine::NextFrame();

    if (*FirstEnter) {
        BeginFirstEntry();
        // An important update ends the start-up here: no refuelling, no shops and no
        // AfterHangarInitMessage follow. It is checked on a first entry only.
        if (_profileInfo->ImportantUpdate()) co_return co_await DemandUpdate();
    }
    StartRefuelling();

    LogBoot("Before LoadCriticalComponentsParallel");
    co_await LoadCriticalComponentsParallel();
    LogBoot("LoadCriticalComponentsParallel finished");
    co_await FinishInitialization();
    AnnounceStart();

    // A new player goes on into the tutorial battle, and sees nothing of this hangar.
    if (HangarBattleEntry::Instance && HangarBattleEntry::Instance->IsBattleEntering()) co_return;
    co_await engine::Seconds(0.5);
    HideOverlay();
    ClearOutdatedCacheInBackground();
    FuelTank::Fit(*_profileInfo);
    co_await ShowFirstScreen();
}

void HangarController::BeginFirstEntry() {
    LogInfo("[HangarController] First hangar enter");
    GUIPager::ToMainMenu();
    // Both must be zero: a profile without a current vehicle but with 50 silver is kept as it is.
    if (_profileInfo->CurrentVehicle() == 0 && _profileInfo->Silver() == 0) {
        LogInfo("[HangarController] Loading profile defaults");
        _profileInfo->LoadDefaults();
    }
}

engine::Task<> HangarController::DemandUpdate() {
    LogInfo("[HangarController] Important update required");
    _messageBrokerGlobal->Publish(GameUpdateRequiredMessage{});
    // The overlay stays for another second after the message, then is removed, since the normal
    // sequence that would remove it is not continued.
    co_await engine::Seconds(1);
    HideOverlay();
}

void HangarController::StartRefuelling() {
    _fuelBarManager->SetTotalCanAmount(_profileInfo->MaxFuel());
    _messageBrokerGlobal->Publish(GameModeChangedMessage{});
    _timer->Start();
}

engine::Task<> HangarController::LoadCriticalComponentsParallel() {
    LogInfo("[HangarController] LoadCriticalComponentsParallel started");
    // Memory is freed before the shops start to fill it, with a frame in between.
    if (IsLowMemoryDevice()) {
        UnloadUnusedAssets();
        co_await engine::NextFrame();
    }
    // Awaited only at the end, so the buttons and delivery times below are ready without waiting
    // for the shops to finish.
    engine::Task<> shops = LoadShopManagerAsync(UntilDestroyed());
    // Inactive objects are included, or the buttons on pages that are closed at this moment would
    // get no handlers.
    for (ButtonOwner* owner : Owner().GetAllBelow<ButtonOwner>(engine::Inactive::Too)) owner->AddButtonsOnce();
    _profileInfo->RepairModuleDeliveryTimes();
    // A failed or timed-out load is caught and logged inside the task, so the start-up goes on
    // without the shops.
    co_await shops;
    LogInfo("[HangarController] LoadCriticalComponentsParallel all tasks finished");
}

engine::Task<> HangarController::FinishInitialization() {
    ShowUserInfo();
    _userInfo->ShowDoubleExpIndicator();
    // Set before the wait below, so a true value does not mean that the soldier's weapon is ready.
    HangarState::_isInitialized = true;
    GameManager::SetPropertiesNUll();
    if (CurrentSoldierWeapon::IsGuarded())
        co_await _soldierWeapon->InitializeCurrentSoldierWeaponAsync(UntilDestroyed());
}

void HangarController::AnnounceStart() {
    GameData::allOffersList->clear();
    // Has to precede the save started below, which sends the profile a second later.
    BattleStatistics::CalcOverallBattleStatistics();  // the page of results may open too late for the save, or never
    _messageBrokerGlobal->Publish(AfterHangarInitMessage{});

    UnloadUnusedAssetsLater(UntilDestroyed());
    // OnDestroyed clears this list again.
    OnTimerTick->Add(engine::On<&HangarTimer::CheckForNewDay>(_timer.Get()));
    // A first entry sends analytics and saves nothing; later entries do the reverse.
    if (*FirstEnter) return SendFirebaseAnalyticsInBackground_Optimized();  // analytics starts with that message
    LogInfo("[HangarController] Not first hangar enter, saving to server in background");
    SaveToServerInBackground(&*_profileInfo);
}

// If either reload flag is set, both are reset and the main menu opens without ads or battle
// results. This route publishes the windows message itself, because ShowAfterScreen, which
// otherwise does so, is not reached.
engine::Task<> HangarController::ShowFirstScreen() {
    if (*IsHangarReloadRequired || *SocialSettings::IsHangarReloadRequired) {
        *IsHangarReloadRequired = *SocialSettings::IsHangarReloadRequired = false;
        GUIPager::ToMainMenu();
        _messageBrokerGlobal->Publish(OnReadyToStartWindowsQueueMessage{});
        co_return;
    }
    // Returns as soon as an ad has been handed over, not when it closes, so the cursor lines below
    // may run while the ad is still open.
    co_await _afterBattle->HandlePostBattleScreenOptimized();
    if (platform::Device().IsHandheld()) co_return;
    engine::Screen::Current().isCursorLocked = false;
    engine::Screen::Current().isCursorVisible = true;
}

// ---- while it is open

void HangarController::QuitWithoutAsking() { _quitting->QuitGame(Novaru::MessageBox::MessageBoxAnswer::Yes); }

void HangarController::ShowUserInfo() {
    _userInfo->ShowPlayer();
    _userInfo->ShowMoney();
}

void HangarController::SetActionBoxType(ActionBoxType type) {
    Owner().Below<ActionBoxes>("actionBoxes").Show(type, CurrentActionBox);
}

void HangarController::ProfileInfoLoadedFromServerMessageHandler() {
    _profileInfo->RepairModuleDeliveryTimes();
    ShowUserInfo();
    // A pending pack and the clean-up of clones exclude each other: when the key is 1, the
    // clean-up is skipped.
    if (engine::Preferences::Current().GetInt(PACK_PURCHASE_KEY) == 1) TakePendingPack();
    else SoldierModelRecovery::CleanUpAllSoldierClones();
}

void HangarController::TakePendingPack() {
    engine::Preferences& preferences = engine::Preferences::Current();
    // Read before the keys are deleted, as the id is needed for the last step.
    const std::string packId = preferences.GetString(PACK_ID_KEY);
    LogInfo("[HangarController] Detected pending pack purchase: {}", packId);
    preferences.DeleteKey(PACK_PURCHASE_KEY);
    preferences.DeleteKey(PACK_ID_KEY);
    // The keys are removed and saved before the pack is handled, so the next profile message does
    // not take the same pack again, even if handling it fails.
    preferences.Save();
    _modelRecovery->HandlePackPurchase(SoldierModelRecovery::GetSoldierIdsFromPack(packId));
}

engine::Flow HangarController::OnApplicationFocus(bool hasFocus) {
    co_await engine::NextFrame();
    // The wheel's data may not exist when the focus changes, and then the change is dropped.
    if (WheelOfFortuneData::Instance) WheelOfFortuneData::Instance->OnAppFocusChanged(hasFocus);
}

void HangarController::OnDestroyed() {
    // A hangar that was left at once, for lack of the server's data, does not count as a visit: the loading scene must
    // still wait for the server.
    if (!_hasServerData || _gameData->timeGettingError) return;
    // Removes all listeners of the tick, not just the one from AnnounceStart. After the early
    // return above, the list, lastVisit and FirstEnter keep their values.
    OnTimerTick->Clear();
    _profileInfo->lastVisit = GameData::CurrentTimeStamp();
    *FirstEnter = false;
}
