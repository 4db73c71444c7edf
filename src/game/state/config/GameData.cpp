/*
 * Sets up the run's configuration object and carries it through to the end of the game. On waking
 * it chooses atlas, culture and quality, and publishes itself as Instance and as the source of the
 * culture. StartClock later sets the clock from the server's time and keeps it ticking. The static
 * functions can be called without an instance: they then return a fallback or skip the part that
 * needs one.
 */
#include "game/state/config/GameData.h"

#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/state/network/sync/IRealtimeTypes.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IGameScene.h"
#include "game/state/project/SceneLoader.h"
#include "platform/Activity.h"
#include "platform/Build.h"

using Novaru::Core::Analysis::Log;
using platform::Activity;

COMPONENT(GameData, _playerBundleVersion, _forcedGUID);

namespace {

/// "1.2.0" is {1, 2}: a missing part is 0. None when a part is no number.
std::optional<std::vector<int>> ReadVersion(std::string_view text) {
    std::vector<int> numbers;
    for (std::string_view part : engine::Split(text, '.')) {
        auto number = engine::ParseInteger(part);
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
    // Without trailing zeros, vectors compare as versions do: "1.2.0" equals "1.2", and {1, 10} is
    // greater than {1, 9}, which a comparison of the texts would get wrong.
    return numbers;
}

}  // namespace

void GameData::OnInjected() {
    // An instance that is already set stays in place here, and the culture source follows it.
    // OnWake replaces both without asking.
    if (!Instance) Instance = this;
    _cultureSource = Instance;
    _authenticationKey = engine::Settings::Current()["requests"]["salt"].StringOr("");
}

void GameData::OnWake() {
    SetGuiAtlasAccordingRamAndRes();
    Init();
    _realtimeTypes->Register();
    Instance = this;
    _cultureSource = this;
    ResetClock();
    LoadCulture();
    engine::Runtime::Current().onPause.Add(engine::On<&GameData::OnApplicationPause>(this));
    SetLowQualityForWeakDeviceOnFirstRun();
}

void GameData::Init() {
    try {
        Activity::Current().HoldSustainedPerformance();
    } catch (const std::exception& failure) {
        // Sustained performance is optional, so a failure is logged and the start goes on.
        Log::Error(std::string("GameData.Init() SetSustainedPerformanceMode_Exception:") + failure.what());
    }
    static engine::PerRun<bool> inited;
    if (!std::exchange(*inited, true))
        engine::LogWarning("<color=yellow>Game = {0}</color>", engine::NameOf(CurrentGame()));
}

void GameData::LoadCulture() {
    engine::LogInfo("[AndroidAPI] Android api level = {0}", GetSDKLevel());
    const std::string locale = GetLocale();
    const auto culture = engine::Culture::Named(locale);
    if (culture) engine::LogInfo("Loaded locale {}", locale);
    // An unknown name, such as the "Error" that GetLocale returns when there is no locale, falls
    // back to en-US. That culture has to exist, since value() throws otherwise.
    cultureInfo = culture ? *culture : engine::Culture::Named("en-US").value();
}

bool GameData::IsHangarScene() { return bool(IGameScene::Hangar); }

ui::Canvas* GameData::CurSceneGuiCamera() {
    // A hangar that has no canvas falls through to the battle's.
    if (IGameScene::Hangar && IGameScene::Hangar->GuiCamera()) return IGameScene::Hangar->GuiCamera();
    return IGameScene::Battle ? IGameScene::Battle->GuiCamera() : nullptr;
}

std::string GameData::GetBundleId() {
    static engine::PerRun<std::string> bundleId;
    try {
        // The id is asked for once and then kept for the run.
        if (bundleId->empty()) *bundleId = Activity::Current().PackageName();
    } catch (const std::exception&) {
        *bundleId = AndroidBundleIDs()[CurrentGame()];
    }
    return *bundleId;
}

std::string GameData::GetBundleVersion() {
    static engine::PerRun<std::string> bundleVersion;
    try {
        if (bundleVersion->empty()) *bundleVersion = Activity::Current().VersionName();
    } catch (const std::exception&) {
        // Without an instance the text stays empty, and the next call tries again.
        if (Instance) *bundleVersion = Instance->_playerBundleVersion;
    }
    return *bundleVersion;
}

std::optional<std::string> GameData::GetForcedGUID() {
    if (!Instance || Instance->_forcedGUID.empty()) return std::nullopt;
    return Instance->_forcedGUID;
}

void GameData::InitTime_void() {
    timeGettingError = !SetClockToServerTime();
    // If the server's time was refused, the profile keeps its last visit and save time.
    if (timeGettingError) return;
    _profileInfo->lastVisit = {};
    _profileInfo->lastProfileSaveTimestamp = 0;
}

bool GameData::StartClock() {
    InitTime_void();
    if (timeGettingError) return false;
    const auto tick = engine::On<&GameData::GameTimerTick>(this);
    // Removes the timer of an earlier start, so that a second call does not leave two timers
    // advancing the clock.
    engine::StopCalling(tick);
    engine::CallRepeatedly(tick, 0, 1);
    return true;
}

void GameData::RemoveUpdateVersionIfCurrentIsNewer() {
    const auto own = ReadVersion(_playerBundleVersion), offered = ReadVersion(_profileInfo->Version());
    // An unreadable version on either side, or an equal one, leaves the offer as it is. Own "1.10"
    // against offered "1.9.3" compares {1, 10} with {1, 9, 3}, so the offer is discarded.
    if (!own || !offered || *own <= *offered) return;
    _profileInfo->SetVersion("");
    _profileInfo->SetImportantUpdate(false);
}

void GameData::QuitGame() {
    // Listeners are told before the quit is requested, while the game still runs.
    if (Instance) Instance->OnQuitGame.Raise();
    engine::LogInfo("GameData.QuitGame()");
    engine::Runtime::Current().Quit();
    if (platform::Build().target == platform::Target::Android) CloseActivity();
}

engine::Flow GameData::AndroidQuit() {
    SceneLoader::GoToEmptyScene();
    // Gives the change to the empty scene a second to take effect before the game quits.
    co_await engine::Seconds(1);
    engine::Runtime::Current().Quit();
}
