/*
 * Runs a brain from its start through changes of master to its end. Initialize learns the kind of
 * bot, picks settings and aiming for it, builds the periodic tasks and lastly the decision
 * behaviour, whose presence marks the brain as initialized. In a frame the master's brain thinks
 * first, then it aims and moves. A new master takes an agent and subscribes to the battle's
 * events; the old one ceases fire, gives the unit away and disables itself. The event handlers
 * pass what concerns them on to perception, goals and inventory.
 */
#include "game/features/battle/bots/brain/BotAI.h"

#include "engine/navigation/NavAgent.h"
#include "game/common/logging/Log.h"
#include "game/common/random/RandomTools.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/PeriodicTask.h"
#include "game/features/battle/bots/brain/AutoMode.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"
#include "game/features/battle/bots/settings/BotConsumableSettings.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"
#include "realtime/wire/ObjectEvents.h"

using namespace engine;

COMPONENT(Bots::BotAI);

namespace Bots {

namespace {
/// A brain keeps its subscriptions for so long after its bot was handed to a new master.
constexpr double HAND_OVER_SECONDS = .5;
constexpr double KILL_BONUS_DELAY = 1;
/// The places in a bot's creation data.
constexpr std::size_t KIND_ITEM = 1, KICK_TIME_ITEM = 2;

// The bounds are tested first, so data of two items gives null for KICK_TIME_ITEM, which is index
// 2, instead of reading past the end.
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
}

// A player's soldier takes its kind from the AutoMode and never reads the creation data. Its
// _kickBotAt then stays 0, which is why LifeTimeAnalyze asks IsBot before it compares the time.
bool BotAI::TakeCreationData(const VehicleController& unit) {
    if (const auto* autoMode = Owner().Get<AutoMode>()) {
        thisBotDifficult = autoMode->kind;
        return true;
    }
    const realtime::Array& data = unit.NetworkView()->InstantiationData();
    const auto* kind = ItemOf<std::int32_t>(data, KIND_ITEM);
    const auto* kickTime = ItemOf<double>(data, KICK_TIME_ITEM);
    // The kind arrives as a plain integer, so it is compared with the declared values: an
    // undeclared one would match no case in SetBotBehaviour and leave the brain without settings.
    // A NaN has to be refused as well, because `_kickBotAt < Time()` would be false for ever and
    // the bot would never be removed.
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

void BotAI::Initialize(VehicleController& unit) {
    // A refused brain returns before the decision behaviour exists, so the handlers for a change
    // of master, which test IsInitialized, pass it over.
    if (!TakeCreationData(unit)) return SetEnabled(false);
    _slaveController = &unit;
    _soldierController = &unit.Part<SoldierController>();
    _playerId = unit.PlayerId();
    // Has to come before the fire rules, the aiming resets and the sight below, which all use the
    // settings or the aiming behaviour chosen here.
    SetBotBehaviour(thisBotDifficult);
    InstallFireRules();
    _botAimingBehaviour->ResetAimingPoint();
    _botAimingBehaviour->ResetChanceOfTurretAttack();
    CreateTasks();
    unit.Status().isBotAiActive = true;
    SoldierAiming& sight = _soldierController->Aiming();
    sight.SetAimingDecision(BotSettings().AimingDecisionInertia());
    // The function asks for the aiming behaviour at each call, so it follows the new one that a
    // take-over creates. It holds a bare `this`, which is why OnDestroyed clears it.
    sight.botAimingPoint = [this] { return BotAimingBehaviour().CurrentAimingPoint(); };

    // The master steers the bots, while an auto mode steers its soldier on whichever client it
    // runs. A brain that does not steer is disabled but still gets its decision behaviour, so that
    // IsInitialized holds if the role comes here later.
    const bool steers = _client->IsMasterClient() || IsAutoMode();
    if (unit.IsMine()) AssignNavMeshAgent();
    if (steers) ClearPath();
    else SetEnabled(false);
    _botDecisionBehaviour = std::make_unique<BotDecisionBehaviour>(*this);
    if (steers) ReanimateBot();
}

// Runs at the start and again at each take-over, which therefore begins with a fresh aiming
// behaviour. The settings are only pointed to, not owned.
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
    // Without this stop a take-over would leave two loops drawing the same preference. In team
    // mode no new loop is started.
    _preferenceRoutine.Stop();
    if (!BattleController::Instance->IsTeamMode()) _preferenceRoutine = StartSettingHumanTargetPreference();
    _inventory.SetupConsumables(kind);
}

/// The range of the seeking radius also gives the seconds between two draws.
Routine BotAI::StartSettingHumanTargetPreference() {
    for (;;) {
        // With a targetHumanChance of 30, a draw of 29 sets the preference and a draw of 30 clears
        // it.
        _perception.HumanTargetPreference = MiscToolsCommon::random.Next(100) < _gameData->bots.targetHumanChance;
        co_await Seconds(BotSettings().BonusSeekingRadius().RandWithinRange());
    }
}

// The functions hold shared pointers, so the aiming behaviour lives at least as long as the rules
// that call it. The two fast reload values are copied once from the present settings.
void BotAI::InstallFireRules() {
    _slaveController->Part<FirearmsController>().SetFireRules({
        .proccessShotByBurstRule = [aiming = _botAimingBehaviour] { return aiming->ProccessShotByBurstRule(); },
        .botFastReload = [aiming = _botAimingBehaviour] { aiming->FastReload(); },
        .shotsRemainForFastReload = _botSettings->ShotsRemainForFastReload(),
        .chanceOfFastReload = _botSettings->ChanceOfFastReload(),
    });
}

// Each job is a pointer to a method of the perception, called on this brain's own instance. The
// tasks are tried only from Think, so they rest on a client that is not the master.
void BotAI::CreateTasks() {
    const auto every = [this](float seconds, auto job) {
        return std::make_unique<PeriodicTask>([this, job] { (_perception.*job)(); }, seconds);
    };
    _selectEnemyAsTargetTask = every(.25f, &BotPerception::SelectEnemyAsTarget);
    _currentTargetDistanceCalculation = every(.5f, &BotPerception::CalculateCurrentTargetDistance);
    _turretSearchTask = every(1, &BotPerception::VisibleTurretsSearch);
    _bonusesFindingTask = every(1, &BotPerception::FindAnyBonus);
    _targetVisibilityCheck = every(2, &BotPerception::CurrentTargetVisibilityCheck);
}

void BotAI::ReanimateBot() {
    Subscribes();
    // A player's soldier is not entered among the bots, and the dispatcher may be absent.
    if (!IsAutoMode() && BotDispatcher::Instance) BotDispatcher::Instance->RegisterBotAI(this);
}

// Health starts at the unit's MaxArmor. The four values go out in one call under keys made by the
// unit itself, so bots in the same room are told apart; without a room nothing is written.
void BotAI::SetStartBotProperties() {
    using enum VehicleController::StatisticKey;
    const VehicleController& unit = *_slaveController;
    if (const auto room = _client->CurrentRoom())
        room->SetCustomProperties({{unit.GetStringKey(Health), unit.MaxArmor()},
                                   {unit.GetStringKey(Score), 0},
                                   {unit.GetStringKey(Kills), 0},
                                   {unit.GetStringKey(Deaths), 0}});
}

void BotAI::OnDestroyed() {
    // The claim is released and the sight is cleared before the unit is tested, because a brain
    // that was never given a unit leaves at that test.
    _perception.ClaimBonus(nullptr);
    if (auto* sight = Owner().Get<SoldierAiming>()) sight->botAimingPoint = nullptr;
    if (!_slaveController) return;
    _slaveController->Status().isBotAiActive = false;
    // Empty rules let go of the shared aiming behaviour, which was constructed with a reference to
    // this brain and must not be called after it is gone.
    if (auto* firearm = _slaveController->FindPart<FirearmsController>()) firearm->SetFireRules({});
}

// ---- a change of master

void BotAI::OnGetMasterStatus() {
    if (!IsInitialized()) return;
    // A bot that was once handed to another player is still his if the role has come here in another way.
    if (!_slaveController->IsMine()) _slaveController->NetworkView()->TransferOwnership(realtime::NO_OWNER);
    SetBotBehaviour(thisBotDifficult);
    // The obstacle goes before the agent is assigned, so that the two are not on the same body
    // together.
    _soldierController->PhysicalBody().RemoveNavMeshObstacle();
    AssignNavMeshAgent();
    _perception.ForgetTarget();
    // An auto mode has been steering its soldier on this client all along, so his burst may go on.
    if (!IsAutoMode()) CeaseFire();
    ReanimateBot();
}

/// A player's soldier stays his own.
void BotAI::LostMasterStatus(int masterId) {
    if (!IsInitialized() || IsAutoMode()) return;
    if (BotDispatcher::Instance) BotDispatcher::Instance->UnregisterBotAI(this);
    // Firing is stopped and the bonus released while this client still has the unit; the transfer
    // of ownership follows only then.
    CeaseFire();
    _perception.ClaimBonus(nullptr);
    _slaveController->NetworkView()->TransferOwnership(masterId);
    StopNavMeshAgent();
    SetEnabled(false);
    CallLater(On<&BotAI::Unsubscribes>(this), HAND_OVER_SECONDS);
}

/// Ends the present burst: the next master would never stop it, since it does not know that it has begun.
void BotAI::CeaseFire() {
    _slaveController->LoseTarget();
    if (_soldierController->IsFiringBurst()) _slaveController->Part<ShootingController>().StopFire();
}

// ---- what it is made of

bool BotAI::IsAutoMode() const { return Owner().Get<AutoMode>() != nullptr; }

// The leading `::` names the global settings class, which this method's own name hides inside
// BotAI.
const ::BotSettings& BotAI::BotSettings() const {
    if (!_botSettings) ThrowMissing("the settings of a brain");
    return *_botSettings;
}

BotAimingBehaviour& BotAI::BotAimingBehaviour() const {
    if (!_botAimingBehaviour) ThrowMissing("the aiming behaviour of a brain");
    return *_botAimingBehaviour;
}

// Can be asked at any time: before Initialize there is no decision behaviour, and the answer is
// None.
BotState BotAI::GetBotState() const { return _botDecisionBehaviour ? _botDecisionBehaviour->State : BotState::None; }

// ---- a frame

void BotAI::OnFrame() {
    if (!IsInitialized()) return;
    // A dead or unavailable unit neither thinks, aims nor moves, but its time to leave is still
    // checked below.
    if (_slaveController->IsAvailable() && _slaveController->IsAlive()) {
        _perception.UpdateTargetDistance();
        // In auto mode on a client that is not the master, thinking is skipped while aiming and
        // moving go on.
        if (IsThinking()) Think();
        _botAimingBehaviour->Aiming();
        BotMove();
    }
    LifeTimeAnalyze();
}

bool BotAI::IsThinking() const { return IsInitialized() && _client->IsMasterClient(); }

// The condition is updated before the tasks run, so it judges by what earlier frames have found; a
// target or bonus found now counts from the next frame.
void BotAI::Think() {
    _botDecisionBehaviour->UpdateCondition();
    _selectEnemyAsTargetTask->TryExecute();
    _currentTargetDistanceCalculation->TryExecute();
    _turretSearchTask->TryExecute();
    _bonusesFindingTask->TryExecute();
    _inventory.Update();
    _targetVisibilityCheck->TryExecute();
}

void BotAI::LifeTimeAnalyze() {
    // With a time to leave of 120 the bot is still there at exactly 120 and is removed at the
    // first frame after it.
    if (_slaveController->IsBot() && _kickBotAt < _client->Time() && BotDispatcher::Instance)
        BotDispatcher::Instance->RemoveBot(_playerId);
}

// ---- the battle's events

/// On a client that becomes master again within `HAND_OVER_SECONDS`, the old subscriptions still exist and are kept.
void BotAI::Subscribes() {
    StopCalling(On<&BotAI::Unsubscribes>(this));
    if (std::exchange(_isSubscribed, true)) return;
    ForEachHandler([]<auto Method, class T>(Dispatcher::HeardBy<Method>::Id id, engine::Bound<Method, T> handler) {
        Dispatcher::Subscribe(id, handler);
    });
}

void BotAI::Unsubscribes() {
    // Clearing the flag first lets the next Subscribes register the whole list again.
    _isSubscribed = false;
    ForEachHandler([]<auto Method, class T>(Dispatcher::HeardBy<Method>::Id id, engine::Bound<Method, T> handler) {
        Dispatcher::Unsubscribe(id, handler);
    });
    _inventory.Unsubscribe();
}

// The one list for both subscribing and unsubscribing, so an event added here is also released.
// The method bound to an event determines the type of its id, which makes the compiler check that
// the two fit.
template <class Action> void BotAI::ForEachHandler(Action action) {
    action(EventId::TankLeftTheGame, On<&BotAI::OnSoliderLeftTheGame>(this));
    action(EventId::TankRespawned, On<&BotAI::OnSoldierRespawned>(this));
    action(EventId::TankKilled, On<&BotAI::OnSoldierKilled>(this));
    action(EventId::ItemTaken, On<&BotAI::OnItemTaken>(this));
    action(EventId::MainVehWeaponReloaded, On<&BotAI::OnReloadComplete>(this));
    action(EventId::TankHealthChanged, On<&BotAI::OnArmorChanged>(this));
    action(EventId::StunBehaviourStart, On<&BotAI::OnStunBehaviourStart>(this));
}

void BotAI::OnSoliderLeftTheGame(int playerId) { _perception.ForgetTarget(playerId); }

// A respawn starts afresh: what was perceived before death, the place of an ally's death and the
// aiming point are all dropped.
void BotAI::OnSoldierRespawned(int playerId) {
    if (!IsMe(playerId)) return;
    _goals.LastDeathOfAllyPosition = {};
    _perception.ForgetAll();
    // Death has switched the agent off, and a blast or the shooting mode may have left it stopped,
    // so both are undone. A disabled brain leaves the agent alone.
    if (_navMeshAgent && IsEnabled()) {
        _navMeshAgent->SetEnabled(true);
        _navMeshAgent->SetStopped(false);
    }
    // Warps the agent to the place where the soldier now stands.
    ClearPath();
    _botAimingBehaviour->ResetAimingPoint();
    _botAimingBehaviour->ResetChanceOfTurretAttack();
    _inventory.OnRespawned();
}

void BotAI::OnSoldierKilled(const KillEvent& kill) {
    const auto [victimId, killerId] = kill;
    // The bot's own death is handled first and ends the method, so a bot that killed himself does
    // not go looking for a bonus.
    if (IsMe(victimId)) {
        _perception.ForgetAll();
        ClearPath();
        return StopNavMeshAgent();
    }
    if (IsMe(killerId)) WaitForKillBonusToAppear();
    _perception.ForgetTarget(victimId);
    const VehicleController* victim = BattleController::FindVehicle(victimId);
    // The place is kept for the goals until another ally dies or this bot respawns.
    if (BattleController::Instance->IsTeamMode() && StaticContainer::AreFriends(_slaveController.Get(), victim))
        _goals.LastDeathOfAllyPosition = victim->AimPoint();
}

/// Goes for what his victim has dropped.
Routine BotAI::WaitForKillBonusToAppear() {
    co_await Seconds(KILL_BONUS_DELAY);
    // During the wait the bot may have died, the brain may have been disabled by a change of
    // master, or the room may have been left, so each is tested again.
    if (!IsEnabled() || _slaveController->IsDead() || !_client->CurrentRoom()) co_return;
    _perception.FindClosestBonus(false);
    if (!_perception.ClosestItem()) _goals.FindDestinationWithoutTarget();
    _goals.GetBonusPosition(true);
    // Sends the agent off at once; otherwise BotMove would choose a new goal only after the
    // present path had ended.
    UpdatePath();
}

void BotAI::OnItemTaken(const PickUpEvent& taking) {
    if (IsMe(taking.playerId)) _inventory.OnItemTaken();
}

void BotAI::OnReloadComplete(int playerId) {
    if (IsMe(playerId)) _inventory.OnReloadComplete();
}

void BotAI::OnArmorChanged(const HealthEvent& health) {
    if (IsMe(health.playerId)) _inventory.OnArmorChanged();
}

}  // namespace Bots
