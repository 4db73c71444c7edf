#pragma once

#include "game/features/battle/units/SoldierController.h"
#include "game/features/matchmaking/MatchmakerRule.h"

class BaseTurret;
class BonusItem;
class BotSettings;
class GameData;
class PeriodicTask;
struct HealthEvent;
struct KillEvent;
struct StunEvent;
struct PickUpEvent;
namespace engine {
class NavAgent;
}
namespace realtime {
class NetworkObjects;
}

namespace Bots {

class BotAimingBehaviour;
class BotConsumableSettings;
class BotDecisionBehaviour;
class IBotConsumable;
enum class BotState : int;

/// The brain of a bot: it chooses a target, a goal and an aiming point, and gives its unit two move axes. Every client
/// has one on every bot, but only the master's think. See also BotAIPerception.cpp and BotAIConsumables.cpp.
class BotAI : public engine::Component, public ISoldierDriver {
public:
    using BotBehaviours = Novaru::Core::Enums::BotBehaviours;

    /// A new target must lie within so many degrees in front of the head.
    static constexpr float FIELD_OF_VIEW = 160;

    /// Raised with the next master's actor number, just before this client passes the role on.
    static inline engine::PerRun<engine::Event<int>> LostMasterStatusEvent;

    BotAI();
    ~BotAI() override;

    // ---- its start
    /// A bot whose creation data is unusable is logged, and its brain stays switched off.
    void OnBotInstantiated(VehicleController& unit) { Initialize(unit); }
    virtual void Initialize(VehicleController& unit) = 0;
    bool IsInitialized() const { return botDecisionBehaviour != nullptr; }
    void SetBotBehaviour(BotBehaviours kind);
    /// Writes full health, and no score, kills or deaths, to the room.
    void SetStartBotProperties();
    /// 1, 2, ... 95, 1, ...
    static int GiveObstacleAvoidancePriority();

    // ---- what it is made of; these throw before Initialize
    VehicleController& SlaveController() const { return *slaveController; }
    SoldierController& SoldierControllerSlave() const { return *_soldierController; }
    const ::BotSettings& BotSettings() const;
    Bots::BotAimingBehaviour& BotAimingBehaviour() const;
    /// Null until this client has steered the unit.
    engine::NavAgent* NavMeshAgent() const { return _navMeshAgent.Get(); }

    // ---- what it has decided
    float BotXAxisControl() const override { return botXAxisControl; }
    float BotYAxisControl() const override { return botYAxisControl; }
    float BotTurretAxisControl() const override { return 0; }
    BotState GetBotState() const;
    bool IsReloading() const { return slaveController->IsReloading(); }
    /// The zero vector if no team-mate's death is remembered.
    const glm::vec3& LastDeathOfAllyPosition() const { return _lastDeathOfAllyPosition; }

    // ---- what it perceives
    VehicleController* Target() const { return target.Get(); }
    BaseTurret* TargetTurret() const { return targetTurret.Get(); }
    bool IsTargetVisible() const { return _targetVisible; }
    /// The way to the target is short enough for a chase.
    bool IsTargetClose() const;
    bool IsCurrentTargetVisibleOrClose() const { return target && (_targetVisible || IsTargetClose()); }
    bool TargetIsLookingOnMe() const;
    bool TargetIsTryShootingOnMe() const;
    void OnTakesDamage(int attackerId);
    /// The chosen pick-up if it is still worth going for; otherwise it is forgotten.
    virtual BonusItem* CheckBonusItemExists() = 0;

    // ---- its goals; UpdatePath sends it to the one that was chosen last
    virtual void DirectDestinationToTargetPosition() = 0;
    virtual void FindBotDestinationCloseToTarget() = 0;
    virtual void FindDestinationWithoutTarget() = 0;
    virtual void FindEnemyTeam() = 0;
    virtual void GoToLastDeathOfAlly() = 0;
    virtual void CreateKeepDistancePath() = 0;
    virtual void EscapeOutSight() = 0;
    /// False if there is no pick-up to go for. Without `force` it stays with one that it is heading for.
    virtual bool GetBonusPosition(bool force) = 0;
    virtual void UpdatePath() = 0;
    virtual bool CheckIfPathEnded() = 0;
    /// In the shooting mode the bot stands still.
    virtual void SetShootingMode(bool isOn) = 0;
    virtual void ProcessCollision() {}

    // ---- its consumables, which listen to these moments of their own bot
    void OnRespawnSubscribe(const engine::Callback<>& hook) { _respawnHappen.Add(hook); }
    void OnBonusPickupSubscribe(const engine::Callback<>& hook) { _bonusPickUpHappen.Add(hook); }
    void OnReloadCompleteSubscribe(const engine::Callback<>& hook) { _reloadCompleteHappen.Add(hook); }
    realtime::NetworkObjects& Objects() const { return *_objects; }
    void UseDrone();
    void UseTurretDrone();
    void UseExplosiveDrone();

    BotBehaviours thisBotDifficult{};
    bool HumanTargetPreference = false, IsAllowTurretTargetAttack = false;
    /// The straight metres between the two bodies.
    float TargetDistance = 0;
    bool canUseDrone = false;

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDestroyed() override;

    virtual void OnGetMasterStatus() {}
    virtual void LostMasterStatus(int /*masterId*/) {}
    virtual void OnStunBehaviourStart(const StunEvent& /*stun*/) {}
    virtual void BotMove() = 0;
    virtual void ClearPath() = 0;
    virtual void SelectClosestVisibleTarget() = 0;
    virtual void CalculateCurrentTargetDistance() = 0;
    virtual bool CheckTargetVisibility(const VehicleController& unit) const = 0;

    /// It steers a player's soldier, not a bot.
    bool IsAutoMode() const;
    /// False if the unit's creation data does not tell its kind and its time to leave.
    bool TakeCreationData(const VehicleController& unit);
    /// The share of Initialize that does not depend on the kind of unit.
    void SetUp(VehicleController& unit);
    /// Begins to listen to the battle, and registers with the dispatcher.
    void ReanimateBot();
    void UnsubscribeSoon();
    void AssignNavMeshAgent();
    void StopNavMeshAgent();
    bool IsMe(int playerId) const { return slaveController && playerId == _playerId; }
    glm::vec3 BodyPosition() const { return slaveController->Body()->WorldPosition(); }
    bool CheckIfHumanTargetPreference() const;
    /// With `anyBonus` false it keeps its choice unless a pick-up lies within its seeking radius.
    void FindClosestBonus(bool anyBonus);
    /// Claims a pick-up, so that no other bot goes for it. Null only releases the claim.
    void ClaimBonus(BonusItem* item);

    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Ref<VehicleController> slaveController, target;
    engine::Ref<SoldierController> _soldierController;
    engine::Ref<BaseTurret> targetTurret;
    engine::Ref<BonusItem> _closestItem;
    engine::Ref<engine::NavAgent> _navMeshAgent;
    std::unique_ptr<BotDecisionBehaviour> botDecisionBehaviour;

    bool _targetVisible = false;
    /// The metres to walk to the target; the largest float if there is no way.
    float currentTargetDistance = 0;
    float botXAxisControl = 0, botYAxisControl = 0;
    glm::vec3 goalPosition{0}, _lastDeathOfAllyPosition{0};

private:
    void InstallFireRules();
    void CreateTasks();
    void Subscribes();
    void Unsubscribes();
    template <class Action> void ForEachHandler(Action action);
    void Think();
    void LifeTimeAnalyze();
    void ForgetTargets();

    void OnSoliderLeftTheGame(int playerId);
    void OnSoldierRespawned(int playerId);
    void OnSoldierKilled(const KillEvent& kill);
    void OnItemTaken(const PickUpEvent& taking);
    void OnReloadComplete(int playerId);
    void OnArmorChanged(const HealthEvent& health);

    void SelectEnemyAsTarget();
    void CurrentTargetVisibilityCheck();
    void VisibleTurretsSearch();
    void FindAnyBonus() { FindClosestBonus(true); }
    float DistanceAheadOfTarget() const;
    engine::Flow StartSettingHumanTargetPreference();
    engine::Routine WaitForKillBonusToAppear();

    void SetupConsumables(BotBehaviours kind);
    void UseGrenade();

    static inline engine::PerRun<int> _lastGivenObstacleAvoidance;
    /// The pick-up that each bot is heading for, by player id.
    static inline engine::PerRun<std::map<int, engine::Ref<BonusItem>>> _bonusesAttempts;

    engine::Inject<GameData> _gameData;
    engine::Inject<BotConsumableSettings> _botConsumableSettings;
    const ::BotSettings* _botSettings = nullptr;  // lives for the run
    /// Shared with the firearm, which goes on asking the first one after a take-over has replaced it.
    std::shared_ptr<Bots::BotAimingBehaviour> _botAimingBehaviour;
    int _playerId = 0;  // of the claim, which must be released after the unit has gone
    double _kickBotAt = 0;
    bool _isSubscribed = false;

    std::unique_ptr<PeriodicTask> _selectEnemyAsTargetTask, _currentTargetDistanceCalculation, _turretSearchTask,
        _bonusesFindingTask, _useGrenadeTask, _targetVisibilityCheck;

    engine::Event<> _respawnHappen, _bonusPickUpHappen, _reloadCompleteHappen;
    std::unique_ptr<IBotConsumable> _grenadeThrow, _landminePlant, _firstAidBigUsage, _drone, _turretDrone,
        _explosiveDrone;
    /// A reload has ended since the last throw.
    bool _isReloadingThrow = false;
};

}  // namespace Bots
