/*
 * Chooses where a soldier walks: around himself, to the enemy team, to an ally's place of death,
 * to a pick-up, or nearer to or away from his target. The methods write goalPosition and leave the
 * walking to UpdatePath, and those that move relative to `target` keep the old goal without one. A
 * stun is the exception, since it sends the agent off directly and leaves goalPosition alone.
 */
#include "engine/navigation/NavAgent.h"
#include "game/features/battle/bots/brain/SoldierBotAI.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/events/EventPayloads.h"

using namespace engine;

namespace Bots {

namespace {
// All of these are metres: how far a point lies from the bot or his target, and how near to it the goal is drawn.
constexpr int RANDOM_DESTINATION_SEARCH_RADIUS = 30, LAST_DEATH_POINT_SEARCH_RADIUS = 15;
constexpr int STRAFE_RADIUS = 2, APPROACH_SEARCH_RADIUS = 5;
constexpr float SIDESTEP = 4, BACKSTEP = 3;
constexpr int STEP_SEARCH_RADIUS = 2, BLAST_SEARCH_RADIUS = 25;

constexpr float BLAST_RUN_SECONDS = .5f, BLAST_STAND_SECONDS = 1;

bool TossCoin() { return Random::Current().Range(0, 2) == 1; }
}  // namespace

void SoldierBotAI::SetGoalPosition(const glm::vec3& position, int radius, bool haveTarget) {
    goalPosition =
        WaypointsManager::FindRandomPointNearPosition(position, radius, slaveController->TeamId(), haveTarget);
}

void SoldierBotAI::FindDestinationWithoutTarget() {
    SetGoalPosition(BodyPosition(), RANDOM_DESTINATION_SEARCH_RADIUS, false);
}

void SoldierBotAI::FindEnemyTeam() {
    goalPosition = WaypointsManager::FindEnemyTeamClosestPoint(slaveController->TeamId());
}

void SoldierBotAI::GoToLastDeathOfAlly() {
    // Having come within 15 metres, he forgets the place and keeps his present goal.
    if (glm::distance(BodyPosition(), _lastDeathOfAllyPosition) <= LAST_DEATH_POINT_SEARCH_RADIUS)
        _lastDeathOfAllyPosition = {};
    else SetGoalPosition(_lastDeathOfAllyPosition, LAST_DEATH_POINT_SEARCH_RADIUS, false);
}

bool SoldierBotAI::GetBonusPosition(bool force) {
    // Force lets him drop a trip under way and check the pick-up again; without it the trip goes
    // on with its goal unchanged.
    if (force) _goingForBonus = false;
    if (_goingForBonus) return true;
    _attemptToGoForBonus = CheckBonusItemExists();
    if (!_attemptToGoForBonus) return false;
    _attemptToGoForBonusAtLocation = goalPosition = _navMeshHit;
    return true;
}

// ---- towards an enemy

void SoldierBotAI::FindBotDestinationCloseToTarget() {
    if (target && target->IsDead()) target = nullptr;
    if (!target) return;
    const glm::vec3 me = slaveController->Position(), enemy = target->Position();
    const float angle = glm::radians(Random::Current().Range(0.f, 360.f));
    glm::vec3 direction{std::cos(angle), std::sin(angle), 0};
    // If the drawn step would leave him farther off than TargetDistance, he heads straight through
    // the enemy instead: from x = 0 with the enemy at x = 10 the point is x = 12.
    if (glm::distance(me + direction, enemy) > TargetDistance) direction = Normalized(enemy - me);
    SetGoalPosition(enemy + direction * float(STRAFE_RADIUS), APPROACH_SEARCH_RADIUS, _targetVisible);
}

/// The zero vector if no enemy is left.
glm::vec3 SoldierBotAI::GetClosestTargetPosition() const {
    glm::vec3 closest{0};
    float nearest = INFINITY;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!IsPrey(unit.Get())) continue;
        const glm::vec3 position = unit->Body()->WorldPosition();
        if (const float distance = glm::distance(BodyPosition(), position); distance < nearest) {
            nearest = distance;
            closest = position;
        }
    }
    return closest;
}

// ---- away from danger

void SoldierBotAI::EscapeOutSight() {
    if (!target) return;
    const glm::vec3 toTarget = target->WeaponPosition() - slaveController->WeaponPosition();
    // The cross product with the upward axis is level and at right angles to the line of fire, so
    // he steps 4 metres to one side or the other.
    const glm::vec3 aside = Normalized(glm::cross(toTarget, {0, 1, 0}));
    SetGoalPosition(slaveController->Position() + aside * (TossCoin() ? SIDESTEP : -SIDESTEP), STEP_SEARCH_RADIUS,
                    false);
}

/// Either a step back, or as far again as the target is.
void SoldierBotAI::CreateKeepDistancePath() {
    if (!target) return;
    const glm::vec3 me = slaveController->WeaponPosition(), away = me - target->WeaponPosition();
    const glm::vec3 stepBack = me + Normalized(away) * BACKSTEP;
    // With the target 10 metres away, the step back leads to 13 metres from it and the other
    // choice to 20, with a search radius of 5.
    if (TossCoin()) SetGoalPosition(stepBack, STEP_SEARCH_RADIUS, true);
    else SetGoalPosition(me + away, int(TargetDistance / 2), true);
    // A goal of zero is taken as a failed search, and the step back is tried again as if without a
    // target.
    if (goalPosition == glm::vec3(0)) SetGoalPosition(stepBack, STEP_SEARCH_RADIUS, false);
}

void SoldierBotAI::OnStunBehaviourStart(const StunEvent& stun) {
    if (!IsMe(stun.playerId) || slaveController->IsDead() || !_navMeshAgent) return;
    const glm::vec3 stepBack = BodyPosition() - Normalized(stun.blast - BodyPosition()) * BACKSTEP;
    _navMeshAgent->SetDestination(
        WaypointsManager::FindRandomPointNearPosition(stepBack, BLAST_SEARCH_RADIUS, slaveController->TeamId(), false));
    ExplosionStun();
}

Routine SoldierBotAI::ExplosionStun() {
    co_await Seconds(BLAST_RUN_SECONDS);
    if (slaveController->IsAlive()) _navMeshAgent->SetStopped(true);
    co_await Seconds(BLAST_STAND_SECONDS);
    // Shooting mode may have changed during the waits, so its flag decides whether he stays put.
    if (slaveController->IsAlive()) _navMeshAgent->SetStopped(_shootingModeActive);
}

}  // namespace Bots
