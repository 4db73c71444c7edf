#pragma once
#include "engine/text/Culture.h"
#include "game/common/localization/ICultureSource.h"
#include "game/state/config/DeviceQueries.h"
#include "game/state/config/ServerClock.h"
#include "game/state/config/rules/GameOptions.h"
#include "game/state/project/GameIdentity.h"

class IRealtimeTypes;
class ProfileInfo;
namespace ui {
class Canvas;
}

/// The run's configuration: the server's options and clock, the game's identity, and queries about the device.
/// The services in loading/ fill it.
class GameData : public engine::Component,
                 public GameOptions,
                 public ServerClock,
                 public GameIdentity,
                 public DeviceQueries,
                 public ICultureSource {
public:
    static inline engine::Ref<GameData> Instance;
    /// The special offers of the hangar that is open.
    static inline engine::PerRun<std::vector<engine::Ref<engine::Component>>> allOffersList;

    // Kills since the last respawn that earn a notice.
    static constexpr int MULTIKILL = 5;
    static constexpr int MEGAKILL = 10;
    static constexpr int ULTRAKILL = 15;
    static constexpr int EXPENDABLE = 20;
    static constexpr int TUTORIAL_VEHICLE_ID = 1;
    static constexpr int TUTORIAL_CREW_ID = 1;

    static int CurrentTutorialVehicleId() { return TUTORIAL_VEHICLE_ID; }
    static std::string HangarSceneName() { return GetHangarSceneName(false); }
    static bool IsHangarScene();
    /// The canvas of the hangar's or the battle's interface; none in any other scene.
    static ui::Canvas* CurSceneGuiCamera();

    /// The application's id in its store.
    static std::string GetBundleId();
    static std::string GetBundleVersion();
    static std::optional<std::string> GetForcedGUID();
    /// The secret salt of the signatures of requests and answers.
    const std::string& AuthenticationKey() const { return _authenticationKey; }

    /// Options were applied, or the server demands an update.
    bool ServerDataReceived() const { return _serverDataReceived; }
    void SetServerDataReceived(bool isReceived) { _serverDataReceived = isReceived; }
    /// True from the report of a battle's start until the report of its end.
    bool InBattle() const { return _inBattle; }
    void SetInBattle(bool inBattle) { _inBattle = inBattle; }

    /// Starts the clock from the last server time received; false if that time is implausible.
    bool StartClock();
    /// Discards the version that the server offers as an update if this build is newer.
    void RemoveUpdateVersionIfCurrentIsNewer();

    static void Init();
    static void QuitGame();
    /// Quits the game after releasing everything that the scene holds.
    engine::Flow AndroidQuit();

    engine::Event<> OnQuitGame;
    /// Raised with the answer's "options" once they have been read.
    engine::Event<const engine::Json&> OnOptionsLoad;
    /// The culture in which numbers are formatted for the player.
    engine::Culture cultureInfo;
    /// True while the clock is not valid; features that depend on time wait.
    bool timeGettingError = false;

protected:
    void OnInjected() override;
    void OnWake() override;
    const engine::Culture& Culture() const override { return cultureInfo; }
    void OnDestroyed() override { LetClockRunFree(); }

private:
    void LoadCulture();
    void InitTime_void();
    void GameTimerTick() { AdvanceClock(); }
    void OnApplicationPause(bool isPaused) { NoteApplicationPause(isPaused); }

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<IRealtimeTypes> _realtimeTypes;
    std::string _playerBundleVersion;
    std::string _forcedGUID;
    std::string _authenticationKey;
    bool _serverDataReceived = false;
    bool _inBattle = false;
};
