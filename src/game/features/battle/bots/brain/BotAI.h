#pragma once

#include "game/features/battle/bots/brain/BotGoals.h"
#include "game/features/battle/bots/brain/BotPerception.h"
#include "game/features/battle/bots/consumables/BotInventory.h"
#include "game/features/battle/units/SoldierController.h"

class BotSettings;
class GameData;
class PeriodicTask;
struct HealthEvent;
struct KillEvent;
struct PickUpEvent;
struct StunEvent;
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
enum class BotState : int;

/// The brain of a bot. Every client has one for every bot, but only the master's choose targets, goals and aiming
/// points. A navigation agent moves the soldier to his goal while he faces his aiming point; the move axes only drive
/// his animation. BotAIMovement.cpp holds the movement.
class BotAI : public engine::Component, public ISoldierDriver {
public:
    using BotBehaviours = Novaru::Core::Enums::BotBehaviours;

    /// The agent's metres a second for each point of the unit's `speed`.
    static constexpr float PACE = .12f;
    /// The metres that a bot steps back from an enemy or a blast.
    static constexpr float BACKSTEP = 3;

    /// Raised with the next master's actor number, just before this client passes the role on.
    static inline engine::PerRun<engine::Event<int>> LostMasterStatusEvent;

    BotAI();
    ~BotAI() override;

    // ---- its start
    void OnBotInstantiated(VehicleController& unit) { Initialize(unit); }
    /// A bot whose creation data is unusable is logged, and its brain stays switched off.
    void Initialize(VehicleController& unit);
    bool IsInitialized() const { return _botDecisionBehaviour != nullptr; }
    void SetBotBehaviour(BotBehaviours kind);
    /// Writes full health, and no score, kills or deaths, to the room.
    void SetStartBotProperties();
    /// The next priority: 1, 2, ... 95, then 1 again.
    static int GiveObstacleAvoidancePriority();

    // ---- its unit; these throw before Initialize
    VehicleController& SlaveController() const { return *_slaveController; }
    SoldierController& SoldierControllerSlave() const { return *_soldierController; }
    const ::BotSettings& BotSettings() const;
    glm::vec3 BodyPosition() const { return _slaveController->Body()->WorldPosition(); }
    bool IsReloading() const { return _slaveController->IsReloading(); }
    /// Outlasts the unit; 0 before Initialize.
    int PlayerId() const { return _playerId; }
    bool IsMe(int playerId) const { return _slaveController && playerId == _playerId; }

    // ---- what it is made of
    BotPerception& Perception() { return _perception; }
    BotGoals& Goals() { return _goals; }
    BotInventory& Inventory() { return _inventory; }
    /// Throws before Initialize.
    Bots::BotAimingBehaviour& BotAimingBehaviour() const;
    /// Null until this client has steered the unit.
    engine::NavAgent* NavMeshAgent() const { return _navMeshAgent.Get(); }
    realtime::NetworkObjects& Objects() const { return *_objects; }

    // ---- what it has decided
    /// Whether this brain chooses targets and goals: only on the master.
    bool IsThinking() const;
    BotState GetBotState() const;
    float BotXAxisControl() const override { return _botXAxisControl; }
    float BotYAxisControl() const override { return _botYAxisControl; }
    float BotTurretAxisControl() const override { return 0; }

    // ---- walking
    /// The sideways and the forward axis that walk towards `corner` while facing `aim`.
    static glm::vec2 AxesTowards(const glm::vec3& position, const glm::vec3& corner, const glm::vec3& aim);
    /// Sends the navigation agent to the current goal.
    void UpdatePath();
    bool CheckIfPathEnded() const;
    /// In the shooting mode the bot stands still.
    void SetShootingMode(bool isOn);
    /// Does nothing: running into another unit does not change what a bot does.
    void ProcessCollision() {}

    BotBehaviours thisBotDifficult{};
    bool IsAllowTurretTargetAttack = false;

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    // ---- its start, and a change of master
    /// Whether it steers a player's soldier instead of a bot.
    bool IsAutoMode() const;
    /// False if the unit's creation data lacks the bot's kind or its time to leave.
    bool TakeCreationData(const VehicleController& unit);
    void InstallFireRules();
    void CreateTasks();
    /// Begins to listen to the battle, and registers with the dispatcher.
    void ReanimateBot();
    void OnGetMasterStatus();
    void LostMasterStatus(int masterId);
    void CeaseFire();
    engine::Routine StartSettingHumanTargetPreference();

    void Think();
    void LifeTimeAnalyze();

    // ---- the battle's events
    void Subscribes();
    void Unsubscribes();
    template <class Action> void ForEachHandler(Action action);
    void OnSoliderLeftTheGame(int playerId);
    void OnSoldierRespawned(int playerId);
    void OnSoldierKilled(const KillEvent& kill);
    void OnItemTaken(const PickUpEvent& taking);
    void OnReloadComplete(int playerId);
    void OnArmorChanged(const HealthEvent& health);
    void OnStunBehaviourStart(const StunEvent& stun);
    engine::Routine WaitForKillBonusToAppear();

    // ---- walking
    void AssignNavMeshAgent();
    void StopNavMeshAgent();
    void BotMove();
    void CreateNewPath();
    void MoveToPosition();
    void ClearPath();
    engine::Routine ExplosionStun();

    static inline engine::PerRun<int> _lastGivenObstacleAvoidance;

    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Inject<GameData> _gameData;
    engine::Inject<BotConsumableSettings> _botConsumableSettings;
    engine::Ref<VehicleController> _slaveController;
    engine::Ref<SoldierController> _soldierController;
    engine::Ref<engine::NavAgent> _navMeshAgent;

    BotPerception _perception{*this};
    BotGoals _goals{*this};
    BotInventory _inventory{*this};
    std::unique_ptr<BotDecisionBehaviour> _botDecisionBehaviour;
    /// Shared with the firearm's fire rules, which keep the first instance when a take-over replaces it here.
    std::shared_ptr<Bots::BotAimingBehaviour> _botAimingBehaviour;
    const ::BotSettings* _botSettings = nullptr;  // lives for the run
    std::unique_ptr<PeriodicTask> _selectEnemyAsTargetTask, _currentTargetDistanceCalculation, _turretSearchTask,
        _bonusesFindingTask, _targetVisibilityCheck;

    engine::Routine _preferenceRoutine;
    int _playerId = 0;
    double _kickBotAt = 0;
    bool _isSubscribed = false, _shootingModeActive = false;
    float _botXAxisControl = 0, _botYAxisControl = 0;
};

/// Every bot is a soldier.
using SoldierBotAI = BotAI;

}  // namespace Bots
