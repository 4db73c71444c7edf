/*
 * Runs each change of scene as one coroutine, from the overlay to the load of the target.
 * `OnStart` shows the overlay and starts `StartAndLoadingAsync`, which waits for the texts and, on
 * the first entry, for the server's data and a saved profile. `LoadAsync` then waits for the last
 * battle's end, exchanges the asset bundles and loads the scene. The requested scene comes in
 * through `_loadScene`, and `_lastLoadedScene` remembers whose bundle is to be unloaded next time.
 * A failed save or bundle ends the run with a critical error dialog.
 */
#include "game/features/loading/Loading.h"

#include "engine/graphics/Screen.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/servers/ServerChooser.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsLoader.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/bundles/AssetBundleManager.h"
#include "game/state/project/framerate/HurriedFrames.h"
#include "platform/Device.h"

using Novaru::Core::Analysis::Log;
using Novaru::ProjectLayer::Project;

COMPONENT(Loading);

namespace {
constexpr double PAUSE_SECONDS = 3, LONGEST_SAVING_SECONDS = 30;
}  // namespace

void Loading::OnStart() {
    ShowOverlay();
    HelpTools::SaveNativeResolution();
    if (platform::Device().IsHandheld())
        engine::Screen::Current().SetFullScreen(true);  // on a desktop, the player decides
    // The condition captures the game data and not this component, so checking it does not need
    // the component to exist.
    if (!_gameData->ServerDataReceived()) HurryFramesUntil([&data = *_gameData] { return data.ServerDataReceived(); });
    StartAndLoadingAsync();
}

void Loading::ShowOverlay() {
    // The indicator is made once and then kept by the splash screen. It must exist before
    // `SetActiveWaitingIndicator` below, which otherwise only logs an error.
    if (!_splashScreen->WaitingIndicator()) {
        auto path = fmt::format("{0}/{1}/WaitingIndicator{2}", GameManager::CurrentResourcesFolder(), "Other",
                                engine::ToUpperAscii(Project::InterfaceShortName()));
        if (auto model = engine::Template::Find(path)) _splashScreen->MakeWaitingIndicator(model);
    }
    bool notNeedServerChooser = !_serverChooser->IsChooseServerVisible(), isFirstEntry = *HangarState::FirstEnter;
    Log::Debug(this, engine::Format("notNeedServerChooser: {0}", notNeedServerChooser),
               {.color = "#DDA0DD", .mark = "[NETWORK]"});
    // The overlay stays away only on a first entry with the server chooser visible, which it would
    // cover. The labels with the tip appear on later entries only.
    NovaruSplashScreen::SetActive(notNeedServerChooser || !isFirstEntry, !isFirstEntry);
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
}

engine::Flow Loading::StartAndLoadingAsync() {
    co_await engine::NextFrame();
    co_await engine::Until([] { return Localizer::Instance->Loaded(); });
    co_await engine::Frames(2);
    if (*HangarState::FirstEnter) {
        co_await engine::Until([this] { return _gameData->ServerDataReceived(); });
        if (!_profileInfo->ImportantUpdate()) {
            if (!co_await SaveProfile()) co_return _dialogs->CriticalError(LoadDialogs::SERVER_DATA_ERROR);
            // Only a launch whose profile was saved is counted.
            ++_profileInfo->launchesCount;
        }
    }
    co_await LoadAsync();
}

/// A profile cannot be saved before the last battle is settled. A failed save is repeated for half a minute.
engine::Task<bool> Loading::SaveProfile() {
    _battleServer->ReportLastRun();
    co_await WaitForBattleEnd();
    // The time is checked only before an attempt, so one that has begun is not cut short. With 3
    // seconds as the shortest attempt, at most ten fit into the 30 seconds.
    for (const double start = engine::Time().real; engine::Time().real - start < LONGEST_SAVING_SECONDS;) {
        auto isSaved = _profileInfo->Save();
        // Pauses at least once even if the save is over at once, which keeps failed attempts from
        // following each other without a break. The result may be taken only after `IsOver`.
        do co_await engine::Seconds(PAUSE_SECONDS);
        while (!isSaved.IsOver());
        if (isSaved.Take()) co_return true;
    }
    co_return false;
}

engine::Task<> Loading::LoadAsync() {
    // A battle that begins anew on the same map has nothing to unload, and its player waits for the second time.
    const bool beginsAnew = SceneLoader::IsBattleShown() && *_loadScene == *_lastLoadedScene;
    UnloadUnusedAssets();
    if (!beginsAnew) co_await engine::Seconds(PAUSE_SECONDS);
    co_await WaitForBattleEnd();

    // No requested scene means the hangar. As the request is cleared after each load, a later
    // entry without a new one also leads there.
    std::string target = _loadScene->empty() ? _projectData->HangarSceneName() : *_loadScene;
    if (target == _projectData->HangarSceneName()) co_await _options->RenewIfOutdated();
    // The same scene again must skip the swap: old and new bundle would be one, and `SwapBundle`
    // would unload what it had just loaded.
    if (target != *_lastLoadedScene && !co_await SwapBundle(target))
        co_return _dialogs->CriticalError(LoadDialogs::SERVER_DATA_ERROR);
    engine::Scenes::Current().Load(target);
    *_lastLoadedScene = target;
    _loadScene->clear();
}

engine::Task<> Loading::WaitForBattleEnd() {
    co_await engine::Until([this] { return !_battleServer->IsWaitingForBattleEnd(); });
}

/// Returns false, and keeps the old bundle, if the target's bundle cannot be loaded.
engine::Task<bool> Loading::SwapBundle(std::string target) {
    std::string bundle = AssetBundleManager::FullName(target);
    try {
        co_await AssetBundleManager::DownloadAssetBundleAsync(bundle);
    } catch (const std::exception& failure) {
        // The failure is only logged, because the check below decides: a bundle that is present
        // counts as loaded even if the download threw.
        Log::Exception(failure, true);
    }
    if (!AssetBundleManager::GetBundle(bundle)) co_return false;
    // The old bundle goes only once the new one is there. On the first load of a run there is no
    // last scene and so nothing to unload.
    if (!_lastLoadedScene->empty()) AssetBundleManager::Unload(AssetBundleManager::FullName(*_lastLoadedScene));
    co_return true;
}
