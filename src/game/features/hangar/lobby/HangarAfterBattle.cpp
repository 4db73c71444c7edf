/*
 * Opens the screen that follows a battle, either directly or after an interstitial ad. The ad
 * route waits for the graphics device and then for ad content, each with a time limit, and falls
 * back to the screen if no ad arrives or a step throws. Once an ad has been handed over, its
 * closing callback opens the screen instead. Both endings share _callbackInvoked, so the ad route
 * opens the screen at most once.
 */
#include "game/features/hangar/lobby/HangarAfterBattle.h"

#include "engine/graphics/Screen.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/results/AfterBattleStatistic.h"
#include "game/features/hangar/tutorial/EnterNickName.h"
#include "game/features/loading/Waiting.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Analysis;
using namespace Novaru::Core::Enums;
using Novaru::Global::Messages::OnReadyToStartWindowsQueueMessage;

COMPONENT(HangarAfterBattle);

namespace {
constexpr double GRAPHICS_TIMEOUT_SECONDS = 20, ADS_TIMEOUT_SECONDS = 30, ADS_POLL_SECONDS = 0.5;
constexpr std::string_view ADS = "[ADS]";

bool WasConnectionLost() {
    // Find gives null when the statistic was not recorded; that counts as a battle without a lost
    // connection, as does any value other than 1.
    const std::int64_t* failed = BattleStatistics::BattleStats->Find("ConnectionFailed");
    return failed && *failed == 1;
}
}  // namespace

engine::Task<> HangarAfterBattle::HandlePostBattleScreenOptimized() {
    if (IsInterstitialAdsCanBeShowed()) co_await ShowInterstitialAdsNonBlocking();
    else ShowAfterScreen();
}

bool HangarAfterBattle::IsInterstitialAdsCanBeShowed() const {
    // The tutorial limit is exclusive: a player whose index equals buyVehicle can already get ads.
    const bool isSpared = *HangarState::FirstEnter || _gameData->adsFree || _profileInfo->IsPlayerVIP() ||
                          _profileInfo->TutorialIndex() < int(Tutorials::buyVehicle);
    const bool canBeShown = !isSpared && _adsManager->HasInitializedServices();
    Log::Info(this, engine::Format("adsCanBeShowed: {0}; ", canBeShown), {.color = "#DCDCDC", .mark = ADS});
    return canBeShown;
}

void HangarAfterBattle::ShowAfterScreen() {
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    // The name may still be missing after a battle, if the server had not answered before it.
    EnterNickName::Instance->PopUpNicknameWindow();
    if (!*HangarState::FirstEnter) {
        if (WasConnectionLost()) GUIPager::ToMainMenu();
        else AfterBattleStatistic::Instance->Show();
    }
    // Published whichever page was opened, or none. HangarController::ShowFirstScreen publishes it
    // itself on its reload route, which does not pass through here.
    _messageBrokerGlobal->Publish(OnReadyToStartWindowsQueueMessage{});
}

engine::Task<> HangarAfterBattle::ShowInterstitialAdsNonBlocking() {
    const Waiting waiting;
    try {
        co_await engine::NextFrame();
        co_await WaitForGraphicsDeviceReady();
        co_await engine::NextFrame();
        if (co_await WaitForAdsReady()) {
            _adsManager->Show(AdsShowingMode::AfterBattle, engine::On<&HangarAfterBattle::OnInterstitialClosed>(this));
            // Returning here skips the fallback below, so from now on the screen depends on
            // OnInterstitialClosed.
            co_return Log::Error("Ads started, waiting for user to close");
        }
        Log::Error("Ads not ready, proceeding without ads");
    } catch (const std::exception& failure) {
        Log::Error(fmt::format("Ads loading error: {}", failure.what()));
    }
    // Reached when no ad was ready or a step above threw. Setting the flag keeps a callback that
    // still arrives from opening the screen again.
    if (!std::exchange(_callbackInvoked, true)) ShowAfterScreen();
}

void HangarAfterBattle::OnInterstitialClosed() {
    if (std::exchange(_callbackInvoked, true)) return;
    try {
        ShowAfterScreen();
        Log::Error("Ads completed, showing statistics");
    } catch (const std::exception& failure) {
        Log::Error(fmt::format("Ad callback error: {}", failure.what()));
    }
}

engine::Task<> HangarAfterBattle::WaitForGraphicsDeviceReady() {
    const double start = engine::Time().real;
    // Must stay a reference: the lambda below has to see the name change, and a copy would stay
    // empty until the timeout.
    const std::string& name = engine::Screen::Current().graphicsDeviceName;
    co_await engine::AnyOf(engine::Until([&name] { return !name.empty(); }), engine::Seconds(GRAPHICS_TIMEOUT_SECONDS));
    if (name.empty()) co_return Log::Error("Graphics device not ready after 20s, proceeding anyway");
    Log::Error(engine::Format("Graphics device ready after {0:F0}ms: {1}", (engine::Time().real - start) * 1000, name));
}

engine::Task<bool> HangarAfterBattle::WaitForAdsReady() {
    // Counts 30, 29.5 and so on down to 0 inclusive, which gives up to 61 checks; content that is
    // already there is found without waiting.
    for (double remaining = ADS_TIMEOUT_SECONDS; remaining >= 0; remaining -= ADS_POLL_SECONDS) {
        if (IsInterstitialReady()) {
            Log::Info(this, "Ads ready for showing", {.mark = ADS});
            co_return true;
        }
        co_await engine::Seconds(ADS_POLL_SECONDS);
    }
    Log::Info(this, "Ads not ready after 30s timeout", {.mark = ADS});
    co_return false;
}

bool HangarAfterBattle::IsInterstitialReady() const {
    const engine::Ref<ThirdPartyAdsService> service =
        _adsManager->GetServiceByGamePlacementID(GamePlacementID::AfterBattle);
    // The order matters: the service may be null, and its content is asked for only once it is
    // initialized.
    return service && service->IsInitialized() &&
           service->HasAdContentForGamePlacement(GamePlacementID::AfterBattle, AdsType::Interstitial);
}
