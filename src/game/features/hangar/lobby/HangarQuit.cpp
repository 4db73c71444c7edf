#include "game/features/hangar/lobby/HangarQuit.h"

#include "game/common/logging/Log.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/hangar/prompts/GameNameText.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/push/PushNotifications.h"
#include "game/state/config/GameData.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::MessageBox;
using engine::LogInfo;
using Novaru::Core::Analysis::Log;

COMPONENT(HangarQuit, _quitGameQuestionTextColor, _quitGameQuestionGameColor);

static constexpr double LONGEST_ADS_SECONDS = 60;

engine::Flow HangarQuit::Ask() {
    GUIPager::SetActivePage("QuitGame", {.AddToHistory = false});
    const bool isYes = co_await MessageBox::Ask(
        GameNameText("QuitGameConfirm", _quitGameQuestionTextColor, _quitGameQuestionGameColor));
    QuitGame(isYes ? MessageBoxAnswer::Yes : MessageBoxAnswer::No);
}

void HangarQuit::QuitGame(MessageBoxAnswer answer) {
    if (answer != MessageBoxAnswer::Yes) return GUIPager::Back();
    LogInfo("[QuitGame] QuitGameAsync started");
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    if (!_gameData->adsFree) return ShowAdsAndQuit();
    LogInfo("[QuitGame] No ads, quitting directly");
    Quit();
}

void HangarQuit::ShowAdsAndQuit() {
    LogInfo("[QuitGame] Showing ads before quit");
    try {
        engine::CallLater(engine::On<&HangarQuit::Quit>(this), LONGEST_ADS_SECONDS);  // in case the ads never end
        _adsManager->Show(AdsShowingMode::OnQuit, engine::On<&HangarQuit::QuitAfterAds>(this));
        Log::Error("[QuitGame] Ads started, waiting for user to close");
    } catch (const std::exception& failure) {
        engine::LogError("[QuitGame] Ads error: {}", failure.what());
        Quit();
    }
}

engine::Flow HangarQuit::QuitAfterAds() {
    co_await engine::Until([this] { return !_adsManager->IsInterstitialOnScreen(); });
    LogInfo("[QuitGame] Ads closed callback");
    Quit();
}

void HangarQuit::Quit() {
    LogInfo("[QuitGame] passingApplicationQuit called");
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    try {
        if (PushNotifications::Pusher) _pushNotifications->ScheduleLocalNotifications();
    } catch (const std::exception& failure) {
        engine::LogError("[QuitGame] Push notifications error: {}", failure.what());
    }
    GameData::QuitGame();
}
