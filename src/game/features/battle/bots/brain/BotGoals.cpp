/*
 * Chooses the point on the map to which a bot goes and remembers whether that point is a pick-up.
 * Most choices give a centre and a radius to the waypoint manager, which returns a random point
 * near it. Each choice overwrites `_goalPosition`. For pick-ups, `GetBonusPosition` notes the
 * goal, `ClaimBonusOfGoal` checks that it still stands and claims the item, and `GiveUpLostBonus`
 * ends the run when the item is gone.
 */
#include "game/features/battle/bots/brain/BotGoals.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/pickups/BonusItem.h"

using namespace engine;

namespace Bots {

namespace {
// All of these are metres: how far a point lies from the bot or his target, and how near to it the goal is drawn.
constexpr int RANDOM_DESTINATION_SEARCH_RADIUS = 30, LAST_DEATH_POINT_SEARCH_RADIUS = 15;
constexpr int STRAFE_RADIUS = 2, APPROACH_SEARCH_RADIUS = 5, STEP_SEARCH_RADIUS = 2;
constexpr float SIDESTEP = 4;

bool TossCoin() { return Random::Current().Range(0, 2) == 1; }
}  // namespace

void BotGoals::SetGoalPosition(const glm::vec3& position, int radius, bool haveTarget) {
    _goalPosition =
        WaypointsManager::FindRandomPointNearPosition(position, radius, _brain.SlaveController().TeamId(), haveTarget);
}

void BotGoals::FindDestinationWithoutTarget() {
    SetGoalPosition(_brain.BodyPosition(), RANDOM_DESTINATION_SEARCH_RADIUS, false);
}

void BotGoals::FindEnemyTeam() {
    _goalPosition = WaypointsManager::FindEnemyTeamClosestPoint(_brain.SlaveController().TeamId());
}

void BotGoals::GoToLastDeathOfAlly() {
    // On arrival within 15 m the death is forgotten, and the goal is left as it was for this call.
    if (glm::distance(_brain.BodyPosition(), LastDeathOfAllyPosition) <= LAST_DEATH_POINT_SEARCH_RADIUS)
        LastDeathOfAllyPosition = {};
    else SetGoalPosition(LastDeathOfAllyPosition, LAST_DEATH_POINT_SEARCH_RADIUS, false);
}

// ---- towards an enemy

/// The zero vector if no enemy is left.
glm::vec3 BotGoals::GetClosestTargetPosition() const {
    glm::vec3 closest{0};
    float nearest = INFINITY;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        // Passes over units that are not prey for this bot. Visibility plays no part, so hidden
        // enemies count too.
        if (!_brain.Perception().IsPrey(unit.Get())) continue;
        const glm::vec3 position = unit->Body()->WorldPosition();
        if (const float distance = glm::distance(_brain.BodyPosition(), position); distance < nearest) {
            nearest = distance;
            closest = position;
        }
    }
    return closest;
}

void BotGoals::FindBotDestinationCloseToTarget() {
    BotPerception& perception = _brain.Perception();
    // A dead target is dropped first, and the next test then leaves the goal unchanged.
    if (perception.Target() && perception.Target()->IsDead()) perception.ForgetTarget();
    if (!perception.Target()) return;
    const glm::vec3 me = _brain.SlaveController().Position(), enemy = perception.Target()->Position();
    const float angle = glm::radians(Random::Current().Range(0.f, 360.f));
    glm::vec3 direction{std::cos(angle), std::sin(angle), 0};
    // If one metre in the drawn direction would take him further off than the stored target
    // distance, the direct line is used instead. With the bot at x = 0 and the enemy at x = 10,
    // the centre of the search is then x = 12.
    if (glm::distance(me + direction, enemy) > perception.TargetDistance) direction = Normalized(enemy - me);
    SetGoalPosition(enemy + direction * float(STRAFE_RADIUS), APPROACH_SEARCH_RADIUS, perception.IsTargetVisible());
}

// ---- away from an enemy

void BotGoals::EscapeOutSight() {
    const VehicleController& me = _brain.SlaveController();
    const VehicleController* target = _brain.Perception().Target();
    if (!target) return;
    // The cross product with the up axis gives a level direction at right angles to the line
    // between the weapons. For a target 10 m off along +z it is (-1, 0, 0), so the coin decides
    // between 4 m to one side and 4 m to the other.
    const glm::vec3 aside = Normalized(glm::cross(target->WeaponPosition() - me.WeaponPosition(), {0, 1, 0}));
    SetGoalPosition(me.Position() + aside * (TossCoin() ? SIDESTEP : -SIDESTEP), STEP_SEARCH_RADIUS, false);
}

/// Either a step back, or as far again as the target is.
void BotGoals::CreateKeepDistancePath() {
    const VehicleController* target = _brain.Perception().Target();
    if (!target) return;
    // `away` points from the target to the bot and is as long as their distance. With the target
    // at x = 0 and the bot at x = 6, the second choice centres on x = 12 with a radius of 3, as
    // the half distance is cut to a whole number.
    const glm::vec3 me = _brain.SlaveController().WeaponPosition(), away = me - target->WeaponPosition();
    const glm::vec3 stepBack = me + Normalized(away) * BotAI::BACKSTEP;
    if (TossCoin()) SetGoalPosition(stepBack, STEP_SEARCH_RADIUS, true);
    else SetGoalPosition(me + away, int(_brain.Perception().TargetDistance / 2), true);
    // A zero goal counts as no point found. The short step is then tried again with the target
    // flag off.
    if (_goalPosition == glm::vec3(0)) SetGoalPosition(stepBack, STEP_SEARCH_RADIUS, false);
}

// ---- to a pick-up

bool BotGoals::GetBonusPosition(bool force) {
    // Forcing ends the present run, so a nearer item found since can replace the old one.
    if (force) _goingForBonus = false;
    if (_goingForBonus) return true;
    _attemptToGoForBonus = _brain.Perception().CheckBonusItemExists();
    if (!_attemptToGoForBonus) return false;
    // The same point goes into both members, so that `ClaimBonusOfGoal` can later tell whether
    // another choice has replaced the goal.
    _attemptToGoForBonusAtLocation = _goalPosition = _brain.Perception().NavMeshHit();
    return true;
}

void BotGoals::ClaimBonusOfGoal() {
    // If the goal was changed after the attempt, the points differ, and passing null removes this
    // bot's claim so that others may take the item.
    _goingForBonus = _attemptToGoForBonusAtLocation && AreEqual(_goalPosition, *_attemptToGoForBonusAtLocation);
    _brain.Perception().ClaimBonus(_goingForBonus ? _brain.Perception().ClosestItem() : nullptr);
}

bool BotGoals::GiveUpLostBonus() {
    if (!_goingForBonus || BotPerception::IsOnOffer(_attemptToGoForBonus.Get())) return false;
    // Clearing the flag lets the next unforced `GetBonusPosition` look for another item instead of
    // keeping the lost one.
    _goingForBonus = false;
    _attemptToGoForBonus = nullptr;
    return true;
}

}  // namespace Bots
