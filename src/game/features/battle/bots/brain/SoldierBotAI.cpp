/*
 * Turns the goals chosen by a soldier's decision states into walking, and starts or stops him when
 * the role of master changes hands. BotMove sets the agent's speed and, once a path has ended,
 * lets the current state write goalPosition, which UpdatePath hands to the agent; until then it
 * works out the move axes from the next corner. The handlers for the master role do nothing before
 * the brain is initialized. Shooting mode and a stun both hold the agent still.
 */
#include "game/features/battle/bots/brain/SoldierBotAI.h"

#include "engine/navigation/NavAgent.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"
#include "realtime/wire/ObjectEvents.h"

using namespace engine;

COMPONENT(Bots::SoldierBotAI);

namespace Bots {

// ---- its start, and a change of master

void SoldierBotAI::Initialize(VehicleController& unit) {
    if (!TakeCreationData(unit)) return SetEnabled(false);
    _soldierController = &unit.Part<SoldierController>();
    SetUp(unit);
    SoldierAiming& sight = _soldierController->Aiming();
    sight.SetAimingDecision(BotSettings().AimingDecisionInertia());
    // The callback holds this brain, so OnDestroyed has to clear it in case the sight outlives the
    // brain.
    sight.botAimingPoint = [this] { return BotAimingBehaviour().CurrentAimingPoint(); };

    const bool steers = _client->IsMasterClient() || IsAutoMode();
    if (unit.IsMine()) AssignNavMeshAgent();
    if (steers) ClearPath();
    else SetEnabled(false);
    // Built even where this client does not steer, since it may become master later and
    // CreateNewPath uses it without a check.
    botDecisionBehaviour = std::make_unique<BotDecisionBehaviour>(*this);
    if (steers) ReanimateBot();
}

void SoldierBotAI::OnDestroyed() {
    BotAI::OnDestroyed();
    if (auto* sight = Owner().Get<SoldierAiming>()) sight->botAimingPoint = nullptr;
}

void SoldierBotAI::OnGetMasterStatus() {
    if (!IsInitialized()) return;
    // A bot that was once handed to another player is still his if the role has come here in another way.
    if (!slaveController->IsMine()) slaveController->NetworkView()->TransferOwnership(realtime::NO_OWNER);
    SetBotBehaviour(thisBotDifficult);
    _soldierController->PhysicalBody().RemoveNavMeshObstacle();
    AssignNavMeshAgent();
    target = nullptr;
    if (!IsAutoMode()) CeaseFire();
    ReanimateBot();
}

/// A player's soldier stays his own.
void SoldierBotAI::LostMasterStatus(int masterId) {
    if (!IsInitialized() || IsAutoMode()) return;
    if (BotDispatcher::Instance) BotDispatcher::Instance->UnregisterBotAI(this);
    CeaseFire();
    ClaimBonus(nullptr);
    slaveController->NetworkView()->TransferOwnership(masterId);
    StopNavMeshAgent();
    SetEnabled(false);
    UnsubscribeSoon();
}

/// Ends a burst that one master has begun, since the next does not know of it.
void SoldierBotAI::CeaseFire() {
    slaveController->LoseTarget();
    if (_soldierController->IsFiringBurst()) slaveController->Part<ShootingController>().StopFire();
}

// ---- walking

void SoldierBotAI::BotMove() {
    if (!_navMeshAgent) return;
    // Set at each call, so that a change of the unit's speed reaches the agent: a speed of 50
    // gives 6 metres a second.
    _navMeshAgent->speed = slaveController->Speed() * PACE;
    if (CheckIfPathEnded()) CreateNewPath();
    else MoveToPosition();

    if (!_goingForBonus || IsOnOffer(_attemptToGoForBonus.Get())) return;
    // Cleared before the new goal is chosen, because GetBonusPosition searches for nothing while
    // it is set unless forced.
    _goingForBonus = false;
    _attemptToGoForBonus = nullptr;
    _navMeshAgent->ResetPath();
    CreateNewPath();
}

/// A path that was asked for in this frame is found only after it.
bool SoldierBotAI::CheckIfPathEnded() {
    return _navMeshAgent && _navMeshAgent->IsOnMesh() && !_navMeshAgent->HasPath() && !_navMeshAgent->IsPathPending();
}

void SoldierBotAI::CreateNewPath() {
    BotAIState* state = botDecisionBehaviour->BotAIState();
    if (!state) return;
    state->SetGoalPosition();
    UpdatePath();
}

void SoldierBotAI::UpdatePath() {
    // He is going for the pick-up only if the goal is still the place that GetBonusPosition noted.
    // A state that has since set another goal thereby gives up the claim.
    _goingForBonus = _attemptToGoForBonusAtLocation && AreEqual(goalPosition, *_attemptToGoForBonusAtLocation);
    ClaimBonus(_goingForBonus ? _closestItem.Get() : nullptr);
    if (_navMeshAgent && !_navMeshAgent->IsPathPending()) _navMeshAgent->SetDestination(goalPosition);
}

void SoldierBotAI::ClearPath() {
    if (_navMeshAgent) _navMeshAgent->Warp(slaveController->Position());
}

void SoldierBotAI::MoveToPosition() {
    if (_shootingModeActive) return;
    if (_navMeshAgent->IsStopped()) {  // stunned by a blast
        botXAxisControl = botYAxisControl = 0;
        return;
    }
    const auto corners = _navMeshAgent->Corners();
    if (corners.size() < 2) return;
    const glm::vec2 axes = AxesTowards(BodyPosition(), corners[1], BotAimingBehaviour().CurrentAimingPoint());
    botXAxisControl = axes.x;
    botYAxisControl = axes.y;
}

glm::vec2 SoldierBotAI::AxesTowards(const glm::vec3& position, const glm::vec3& corner, const glm::vec3& aim) {
    const glm::vec3 way = Normalized(corner - position), facing = Normalized(ProjectOnPlane(aim - position, {0, 1, 0}));
    // The angle between the way and the level facing splits into a sideways sine and a forward
    // cosine. Facing +z from the origin, a corner at (5, 0, 0) gives (1, 0), and one at (0, 0, -5)
    // gives about (0, -1), a walk backwards.
    const float angle = glm::radians(Angle(way, facing));
    const bool isToTheRight = way.x * facing.z > way.z * facing.x;
    return {isToTheRight ? std::sin(angle) : -std::sin(angle), std::cos(angle)};
}

void SoldierBotAI::SetShootingMode(bool isOn) {
    if (slaveController->IsDead() || !_navMeshAgent) return;
    _shootingModeActive = isOn;
    if (isOn) {
        // Dropping the path makes BotMove ask for a new one, which a stopped agent does not walk
        // until the mode ends.
        _navMeshAgent->ResetPath();
        botXAxisControl = botYAxisControl = 0;
        _soldierController->Animator().SetControls({});
    }
    _soldierController->Animator().SetRun(!isOn);
    if (_navMeshAgent->IsOnMesh()) _navMeshAgent->SetStopped(isOn);
}

}  // namespace Bots
