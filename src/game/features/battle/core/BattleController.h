#pragma once

#include "engine/core/PerRunOf.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/report/IRunningBattle.h"
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/project/GameMode.h"

class BaseTurret;
class BattleClock;
class GameData;
class ProfileInfo;
class VehicleController;
struct TankData;
namespace Http {
class BattleServer;
}
namespace Matchmaking {
class MatchMaker;
}
namespace realtime {
class Client;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}

NAMED_ENUM(EndBattleCause, int, Timeouted, Manually, Inactivity, ApplicationPaused, AlreadyInBattle, FinishedTutorial,
           BattleEnd)

/// A bonus that the player has bought for his next life.
struct AfterRespawnBonus {
    Novaru::Core::Enums::BonusType bonusType;
    int price;  // gold
};

/// The battle: its units, the player's own unit, and its end, which lies in BattleControllerEnd.cpp. `BattleClock`
/// keeps its time, and `BattleProperties` applies what the players publish.
class BattleController : public engine::Component, public BattleLayers, public IRunningBattle, public IStatusSource {
public:
    using GameMode = Novaru::Core::Enums::GameMode;
    using ScoreRows = engine::OrderedMap<int, std::shared_ptr<PlayerStat>>;

    /// Null outside a battle scene.
    static inline engine::Ref<BattleController> Instance;
    template <class T> using Table = engine::PerRunOf<T, BattleController>;
    /// Every unit, a player's or a bot's, by player id. These tables are empty outside a battle.
    static inline Table<engine::OrderedMap<int, engine::Ref<VehicleController>>> allVehicles;
    /// Every deployed turret, by view id.
    static inline Table<engine::OrderedMap<int, engine::Ref<BaseTurret>>> allTurrets;
    /// The player ids of the units that the player's side sees, its own among them.
    static inline Table<std::set<int>> visibleEnemies;
    /// The units by team id. A unit that has left stays in the list as an empty reference.
    static inline Table<std::map<int, std::vector<engine::Ref<VehicleController>>>> playersByTeams;
    /// How many of each consumable the player has left in this battle, by id.
    static inline Table<engine::OrderedMap<int, int>> battleInventory;

    // ---- these also work outside a battle
    static bool BattleIsOver() { return !Instance; }
    static bool IsBattleFinished() { return !Instance || Instance->_isBattleFinished; }
    /// The own unit is in the running battle.
    static bool PlayerInBattle() { return Instance && Instance->_isPlayerInBattle; }
    /// The player has stayed to the battle's end.
    static bool BattleAccomplished() { return Instance && Instance->_isBattleAccomplished; }
    /// -1 until the own unit exists.
    static int MyPlayerId() { return Instance ? Instance->_myPlayerId : -1; }
    static VehicleController* MyVehicle() { return Instance ? Instance->_myVehicle.Get() : nullptr; }
    static const TankData* MyData();
    static VehicleController* FindVehicle(int playerId);
    /// The score table's rows by player id.
    static ScoreRows* GameStat() { return Instance ? &Instance->_gameStat : nullptr; }

    // ---- these need a battle
    static int TimeRemaining();
    static float TimeInBattleLocal();
    static float TimeInBattlePhoton();
    /// When the own unit appeared, by the realtime service's clock; -1 before.
    static double MyCreationTime() { return Instance->_myCreationTime; }

    /// Every unit registers itself when it is created. False if its player id is taken.
    static bool AddPlayer(VehicleController& unit);
    static void SetMainVehicle(VehicleController& unit);
    static void AddTurret(int viewId, BaseTurret& turret);
    static void RemoveTurret(int viewId) { allTurrets.Change().erase(viewId); }
    static void SetVisibleEnemies(const std::set<int>& playerIds) { visibleEnemies.Change() = playerIds; }
    static void SetBattleInventory(engine::OrderedMap<int, int> amounts) {
        battleInventory.Change() = std::move(amounts);
    }
    static void SetConsumableAmount(int id, int amount) { battleInventory.Change().Set(id, amount); }
    static void RememberBonus(Novaru::Core::Enums::BonusType type, int price);
    /// The remembered bonuses, which are then forgotten.
    static std::vector<AfterRespawnBonus> TakeAfterRespawnBonuses() {
        return std::exchange(Instance->_afterRespawnBonuses, {});
    }
    /// Leaves the room, then shows the final score table and reports the end.
    static void EndBattle(EndBattleCause cause);
    static void ExitToHangar(bool isNormalExit, const std::string& cause);

    GameMode BattleMode() const { return _battleMode; }
    bool IsTeamMode() const { return _battleMode == GameMode::Team; }
    /// Whether the coming disconnect is intended, and no failure of the connection.
    bool NormalDisconnect() const { return _isNormalDisconnect; }
    BattleClock& Clock() const { return *_clock; }
    /// Called when the countdown after a death ends: respawns the own unit, or in team mode checks the round.
    void AfterCountdown();

    int OwnPlayerId() const override { return _myPlayerId; }
    std::optional<OwnUnit> DescribeOwnUnit() const override;
    std::vector<PlayerStat> Rows() const override;
    bool IsAccomplished() const override { return _isBattleAccomplished; }
    double SecondsByLocalClock() const override { return TimeInBattleLocal(); }
    double SecondsByNetworkClock() const override { return TimeInBattlePhoton(); }
    /// "battle: mode=Deathmatch units=2", and "soldiers: 2, kills: 5" with the kills of all together.
    std::vector<std::string> StatusLines() const override;

    /// The speed of a thrown grenade, in metres a second.
    float MultiplerGrenadeForceMedium() const { return _multiplerGrenadeForceMedium; }
    /// Raised in team mode when this client shall begin to check whether a side is wiped out.
    engine::Event<> onRoundCheckDue;
    /// Raised once the battle has ended and the room is left.
    engine::Event<> onFinalTableShown;

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    void OnMainTankAppeared();
    void OnVehicleJoined(int playerId);
    void OnVehicleLeft(int playerId);
    void OnImMaster();
    void SpendDoubleExperience();

    void AnnounceEnd(EndBattleCause cause);
    void ShowFinalTable();
    void LeaveScene();
    void OnTroubleDisconnect();
    void FailureQuit();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<Matchmaking::MatchMaker> _matchMaker;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<realtime::Client> _client;
    engine::Ref<BattleClock> _clock;

    GameMode _battleMode{};
    ScoreRows _gameStat;
    engine::Ref<VehicleController> _myVehicle;
    int _myPlayerId = -1;
    double _myCreationTime = -1;
    bool _isPlayerInBattle = false, _isBattleFinished = false, _isBattleAccomplished = false;
    bool _isNormalDisconnect = false;
    float _multiplerGrenadeForceMedium = 30;
    std::vector<AfterRespawnBonus> _afterRespawnBonuses;
};
