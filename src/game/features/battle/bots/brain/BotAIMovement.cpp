/*
 * Walks a bot with a navigation agent and derives from its path the axes that animate him. BotMove
 * asks the current state for a new goal when the path has ended, and otherwise turns the agent's
 * next corner into axes. The shooting mode and a blast both hold the bot through the agent's
 * stopped flag, so whichever ends must respect the other. The agent is null until
 * AssignNavMeshAgent has run, which is why the methods called from outside test it.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/events/BattleEvents.h"

using namespace engine;

namespace Bots {

namespace {
constexpr int LAST_AVOIDANCE_PRIORITY = 95;
constexpr int BLAST_SEARCH_RADIUS = 25;  // in metres
constexpr float BLAST_RUN_SECONDS = .5f, BLAST_STAND_SECONDS = 1;
}  // namespace

// ---- the agent

int BotAI::GiveObstacleAvoidancePriority() {
    // The remainder is taken before 1 is added: 94 gives 95, 95 gives 1, and 0 is never handed
    // out.
    return *_lastGivenObstacleAvoidance = *_lastGivenObstacleAvoidance % LAST_AVOIDANCE_PRIORITY + 1;
}

void BotAI::AssignNavMeshAgent() {
    _navMeshAgent = Owner().Get<NavAgent>();
    if (!_navMeshAgent) _navMeshAgent = &Owner().Add<NavAgent>();
    const CapsuleCollider& body = _soldierController->PhysicalBody().BodyColliderStandalone();
    // The collider may sit off the unit's axis, so the mean of its two horizontal offsets is
    // added: a radius of .4 with offsets of .1 and .1 gives .5.
    _navMeshAgent->radius = body.Radius() + (body.Center().x + body.Center().z) / 2;
    _navMeshAgent->priority = GiveObstacleAvoidancePriority();
    _navMeshAgent->SetEnabled(_slaveController->IsAlive());
}

/// Switching the agent off hands the body back to the physics, which must not move a bot.
void BotAI::StopNavMeshAgent() {
    if (!_navMeshAgent) return;
    _navMeshAgent->SetEnabled(false);
    _slaveController->EnableRigidbody(false);
}

// ---- walking

void BotAI::BotMove() {
    if (!_navMeshAgent) return;
    // Set again in each frame because the unit's speed can change; a speed of 50 gives 6 metres a
    // second.
    _navMeshAgent->speed = _slaveController->Speed() * PACE;
    if (CheckIfPathEnded()) CreateNewPath();
    else MoveToPosition();

    // When the goals give up a lost bonus, the path to it is dropped and the state picks another
    // goal in the same frame.
    if (!_goals.GiveUpLostBonus()) return;
    _navMeshAgent->ResetPath();
    CreateNewPath();
}

/// A path that was requested in this frame is found only after it.
bool BotAI::CheckIfPathEnded() const {
    return _navMeshAgent && _navMeshAgent->IsOnMesh() && !_navMeshAgent->HasPath() && !_navMeshAgent->IsPathPending();
}

void BotAI::CreateNewPath() {
    BotAIState* state = _botDecisionBehaviour->BotAIState();
    if (!state) return;
    state->SetGoalPosition();
    UpdatePath();
}

void BotAI::UpdatePath() {
    _goals.ClaimBonusOfGoal();
    // While an earlier request is pending, no new destination is sent, though the claim above has
    // already been made.
    if (_navMeshAgent && !_navMeshAgent->IsPathPending()) _navMeshAgent->SetDestination(_goals.GoalPosition());
}

void BotAI::ClearPath() {
    if (_navMeshAgent) _navMeshAgent->Warp(_slaveController->Position());
}

void BotAI::MoveToPosition() {
    if (_shootingModeActive) return;
    if (_navMeshAgent->IsStopped()) {  // stunned by a blast
        _botXAxisControl = _botYAxisControl = 0;
        return;
    }
    const auto corners = _navMeshAgent->Corners();
    // The first corner is where the path starts, so the second is the one to walk to. Without it
    // the axes keep their last values.
    if (corners.size() < 2) return;
    const glm::vec2 axes = AxesTowards(BodyPosition(), corners[1], BotAimingBehaviour().CurrentAimingPoint());
    _botXAxisControl = axes.x;
    _botYAxisControl = axes.y;
}

// The angle gives the size of both axes, and the cross product's sign tells right from left. From
// the origin, aiming along +z, a corner at (1, 0, 0) gives {1, 0}, one at (-1, 0, 0) gives {-1,
// 0}, and one straight behind gives {0, -1}.
glm::vec2 BotAI::AxesTowards(const glm::vec3& position, const glm::vec3& corner, const glm::vec3& aim) {
    const glm::vec3 way = Normalized(corner - position), facing = Normalized(ProjectOnPlane(aim - position, {0, 1, 0}));
    const float angle = glm::radians(Angle(way, facing));
    const bool isToTheRight = way.x * facing.z > way.z * facing.x;
    return {isToTheRight ? std::sin(angle) : -std::sin(angle), std::cos(angle)};
}

void BotAI::SetShootingMode(bool isOn) {
    if (_slaveController->IsDead() || !_navMeshAgent) return;
    _shootingModeActive = isOn;
    // MoveToPosition returns early in this mode, so the axes are zeroed here once, or the old ones
    // would keep the legs running.
    if (isOn) {
        _navMeshAgent->ResetPath();
        _botXAxisControl = _botYAxisControl = 0;
        _soldierController->Animator().SetControls({});
    }
    _soldierController->Animator().SetRun(!isOn);
    if (_navMeshAgent->IsOnMesh()) _navMeshAgent->SetStopped(isOn);
}

// ---- after a blast

void BotAI::OnStunBehaviourStart(const StunEvent& stun) {
    if (!IsMe(stun.playerId) || _slaveController->IsDead() || !_navMeshAgent) return;
    // With the body at the origin and the blast at (2, 0, 0), the point is (-3, 0, 0), straight
    // away from the blast.
    const glm::vec3 stepBack = BodyPosition() - Normalized(stun.blast - BodyPosition()) * BACKSTEP;
    _navMeshAgent->SetDestination(WaypointsManager::FindRandomPointNearPosition(stepBack, BLAST_SEARCH_RADIUS,
                                                                                _slaveController->TeamId(), false));
    ExplosionStun();
}

Routine BotAI::ExplosionStun() {
    co_await Seconds(BLAST_RUN_SECONDS);
    // The bot may die during either wait, and a dead bot's agent is left alone. At the end the
    // shooting mode decides, so a bot who was shooting stays where he is.
    if (_slaveController->IsAlive()) _navMeshAgent->SetStopped(true);
    co_await Seconds(BLAST_STAND_SECONDS);
    if (_slaveController->IsAlive()) _navMeshAgent->SetStopped(_shootingModeActive);
}

}  // namespace Bots
