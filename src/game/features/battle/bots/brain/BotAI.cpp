#include "game/features/battle/bots/brain/BotAI.h"

#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/brain/AutoMode.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"
#include "game/features/battle/bots/consumables/BotConsumable.h"
#include "game/features/battle/bots/settings/BotConsumableSettings.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/events/Dispatcher.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(Bots::BotAI);

namespace Bots {

namespace {
/// After it has passed its bot on, a brain listens to the battle for so much longer.
constexpr double HAND_OVER_SECONDS = .5;
constexpr int LAST_AVOIDANCE_PRIORITY = 95;
/// The places in a bot's creation data.
constexpr std::size_t KIND_ITEM = 1, KICK_TIME_ITEM = 2;

template <class T> const T* ItemOf(const realtime::Array& data, std::size_t index) {
    return index < data.size() ? data[index].As<T>() : nullptr;
}
}  // namespace

BotAI::BotAI() = default;
BotAI::~BotAI() = default;

// ---- its start and its end

void BotAI::OnWake() {
    Dispatcher::Subscribe(EventId::NowImMaster, On<&BotAI::OnGetMasterStatus>(this));
    LostMasterStatusEvent->Add(On<&BotAI::LostMasterStatus>(this));
    OnReloadCompleteSubscribe(On(this, [this] { _isReloadingThrow = true; }));
}

bool BotAI::TakeCreationData(const VehicleController& unit) {
    if (const auto* autoMode = Owner().Get<AutoMode>()) {
        thisBotDifficult = autoMode->kind;
        return true;
    }
    const realtime::Array& data = unit.NetworkView()->InstantiationData();
    const auto* kind = ItemOf<std::int32_t>(data, KIND_ITEM);
    const auto* kickTime = ItemOf<double>(data, KICK_TIME_ITEM);
    if (!kind || std::ranges::count(ValuesOf<BotBehaviours>(), BotBehaviours(*kind)) == 0 || !kickTime ||
        std::isnan(*kickTime)) {
        Novaru::Core::Analysis::Log::Error(
            this, fmt::format("Bot {} has no known kind or no time to leave, and gets no brain", unit.PlayerId()));
        return false;
    }
    thisBotDifficult = BotBehaviours(*kind);
    _kickBotAt = *kickTime;
    return true;
}

void BotAI::SetUp(VehicleController& unit) {
    slaveController = &unit;
    _playerId = unit.PlayerId();
    SetBotBehaviour(thisBotDifficult);
    InstallFireRules();
    _botAimingBehaviour->ResetAimingPoint();
    _botAimingBehaviour->ResetChanceOfTurretAttack();
    CreateTasks();
    unit.Status().isBotAiActive = true;
}

void BotAI::SetBotBehaviour(BotBehaviours kind) {
    const auto take = [&](const ::BotSettings& settings, std::shared_ptr<Bots::BotAimingBehaviour> aiming) {
        _botSettings = &settings;
        _botAimingBehaviour = std::move(aiming);
    };
    const BotConsumableSettings& all = *_botConsumableSettings;
    switch (kind) {
        case BotBehaviours::Target: take(all.TargetSettings(), std::make_shared<TargetAimingBehaviour>(*this)); break;
        case BotBehaviours::Fighter:
            take(all.FighterSettings(), std::make_shared<FighterAimingBehaviour>(*this));
            break;
        case BotBehaviours::Agressor:
            take(all.AgressorSettings(), std::make_shared<AgressorAimingBehaviour>(*this));
            break;
        case BotBehaviours::Tutorial:
            take(all.TutorialSettings(), std::make_shared<TutorialAimingBehaviour>(*this));
            break;
    }
    if (!BattleController::Instance->IsTeamMode()) StartSettingHumanTargetPreference();
    SetupConsumables(kind);
}

void BotAI::InstallFireRules() {
    slaveController->Part<FirearmsController>().SetFireRules({
        .proccessShotByBurstRule = [aiming = _botAimingBehaviour] { return aiming->ProccessShotByBurstRule(); },
        .botFastReload = [aiming = _botAimingBehaviour] { aiming->FastReload(); },
        .shotsRemainForFastReload = _botSettings->ShotsRemainForFastReload(),
        .chanceOfFastReload = _botSettings->ChanceOfFastReload(),
    });
}

void BotAI::CreateTasks() {
    const auto every = [this](float seconds, auto job) {
        return std::make_unique<PeriodicTask>(std::bind_front(job, this), seconds);
    };
    _selectEnemyAsTargetTask = every(.25f, &BotAI::SelectEnemyAsTarget);
    _currentTargetDistanceCalculation = every(.5f, &BotAI::CalculateCurrentTargetDistance);
    _turretSearchTask = every(1, &BotAI::VisibleTurretsSearch);
    _bonusesFindingTask = every(1, &BotAI::FindAnyBonus);
    _targetVisibilityCheck = every(2, &BotAI::CurrentTargetVisibilityCheck);
}

void BotAI::ReanimateBot() {
    Subscribes();
    if (!IsAutoMode() && BotDispatcher::Instance) BotDispatcher::Instance->RegisterBotAI(this);
}

void BotAI::SetStartBotProperties() {
    using enum VehicleController::StatisticKey;
    const VehicleController& unit = *slaveController;
    if (const auto room = _client->CurrentRoom())
        room->SetCustomProperties({{unit.GetStringKey(Health), unit.MaxArmor()},
                                   {unit.GetStringKey(Score), 0},
                                   {unit.GetStringKey(Kills), 0},
                                   {unit.GetStringKey(Deaths), 0}});
}

void BotAI::OnDestroyed() {
    ClaimBonus(nullptr);
    if (!slaveController) return;
    slaveController->Status().isBotAiActive = false;
    if (auto* firearm = slaveController->FindPart<FirearmsController>()) firearm->SetFireRules({});
}

// ---- what it is made of

bool BotAI::IsAutoMode() const { return Owner().Get<AutoMode>() != nullptr; }

const ::BotSettings& BotAI::BotSettings() const {
    if (!_botSettings) ThrowMissing("the settings of a brain");
    return *_botSettings;
}

BotAimingBehaviour& BotAI::BotAimingBehaviour() const {
    if (!_botAimingBehaviour) ThrowMissing("the aiming behaviour of a brain");
    return *_botAimingBehaviour;
}

BotState BotAI::GetBotState() const { return botDecisionBehaviour ? botDecisionBehaviour->State : BotState::None; }

int BotAI::GiveObstacleAvoidancePriority() {
    return *_lastGivenObstacleAvoidance = *_lastGivenObstacleAvoidance % LAST_AVOIDANCE_PRIORITY + 1;
}

void BotAI::AssignNavMeshAgent() {
    _navMeshAgent = Owner().Get<NavAgent>();
    if (!_navMeshAgent) _navMeshAgent = &Owner().Add<NavAgent>();
    const CapsuleCollider& body = _soldierController->PhysicalBody().BodyColliderStandalone();
    _navMeshAgent->radius = body.Radius() + (body.Center().x + body.Center().z) / 2;
    _navMeshAgent->priority = GiveObstacleAvoidancePriority();
    _navMeshAgent->SetEnabled(slaveController->IsAlive());
}

/// The agent would leave a body that it has held to the physics.
void BotAI::StopNavMeshAgent() {
    if (!_navMeshAgent) return;
    _navMeshAgent->SetEnabled(false);
    slaveController->EnableRigidbody(false);
}

// ---- a frame

void BotAI::OnFrame() {
    if (!IsInitialized()) return;
    if (slaveController->IsAvailable() && slaveController->IsAlive()) {
        if (target) TargetDistance = glm::distance(BodyPosition(), target->Body()->WorldPosition());
        if (_client->IsMasterClient()) Think();
        _botAimingBehaviour->Aiming();
        BotMove();
    }
    LifeTimeAnalyze();
}

void BotAI::Think() {
    botDecisionBehaviour->UpdateCondition();
    for (PeriodicTask* task :
         {_selectEnemyAsTargetTask.get(), _currentTargetDistanceCalculation.get(), _turretSearchTask.get(),
          _bonusesFindingTask.get(), _useGrenadeTask.get(), _targetVisibilityCheck.get()})
        if (task) task->TryExecute(false);
}

void BotAI::LifeTimeAnalyze() {
    if (slaveController->IsBot() && _kickBotAt < _client->Time() && BotDispatcher::Instance)
        BotDispatcher::Instance->RemoveBot(_playerId);
}

// ---- the battle's events

/// A client that is master again within half a second has never stopped listening.
void BotAI::Subscribes() {
    StopCalling(On<&BotAI::Unsubscribes>(this));
    if (std::exchange(_isSubscribed, true)) return;
    ForEachHandler([]<auto Method, class T>(Dispatcher::HeardBy<Method>::Id id, engine::Bound<Method, T> handler) {
        Dispatcher::Subscribe(id, handler);
    });
}

void BotAI::Unsubscribes() {
    _isSubscribed = false;
    ForEachHandler([]<auto Method, class T>(Dispatcher::HeardBy<Method>::Id id, engine::Bound<Method, T> handler) {
        Dispatcher::Unsubscribe(id, handler);
    });
    _respawnHappen.Clear();
    _bonusPickUpHappen.Clear();
    _reloadCompleteHappen.Clear();
}

void BotAI::UnsubscribeSoon() { CallLater(On<&BotAI::Unsubscribes>(this), HAND_OVER_SECONDS); }

template <class Action> void BotAI::ForEachHandler(Action action) {
    action(EventId::TankLeftTheGame, On<&BotAI::OnSoliderLeftTheGame>(this));
    action(EventId::TankRespawned, On<&BotAI::OnSoldierRespawned>(this));
    action(EventId::TankKilled, On<&BotAI::OnSoldierKilled>(this));
    action(EventId::ItemTaken, On<&BotAI::OnItemTaken>(this));
    action(EventId::MainVehWeaponReloaded, On<&BotAI::OnReloadComplete>(this));
    action(EventId::TankHealthChanged, On<&BotAI::OnArmorChanged>(this));
    action(EventId::StunBehaviourStart, On<&BotAI::OnStunBehaviourStart>(this));
}

void BotAI::OnSoliderLeftTheGame(int playerId) {
    if (target && target->PlayerId() == playerId) target = nullptr;
}

void BotAI::OnSoldierRespawned(int playerId) {
    if (!IsMe(playerId)) return;
    _lastDeathOfAllyPosition = {};
    ForgetTargets();
    if (_navMeshAgent && IsEnabled()) {
        _navMeshAgent->SetEnabled(true);
        _navMeshAgent->SetStopped(false);
    }
    ClearPath();
    _botAimingBehaviour->ResetAimingPoint();
    _botAimingBehaviour->ResetChanceOfTurretAttack();
    _respawnHappen.Raise();
}

void BotAI::OnSoldierKilled(const KillEvent& kill) {
    const auto [victimId, killerId] = kill;
    if (IsMe(victimId)) {
        ForgetTargets();
        ClearPath();
        return StopNavMeshAgent();
    }
    if (IsMe(killerId)) WaitForKillBonusToAppear();
    if (target && target->PlayerId() == victimId) target = nullptr;
    const VehicleController* victim = BattleController::FindVehicle(victimId);
    if (BattleController::Instance->IsTeamMode() && StaticContainer::AreFriends(slaveController.Get(), victim))
        _lastDeathOfAllyPosition = victim->AimPoint();
}

void BotAI::ForgetTargets() {
    target = nullptr;
    targetTurret = nullptr;
    _closestItem = nullptr;
    ClaimBonus(nullptr);
}

}  // namespace Bots
