/*
 * Keeps up to date what a bot knows of his surroundings: the target he fights, the turret he sees
 * and the nearest free pick-up. Visibility checks and damage reports write the target and its
 * visible flag. The facing tests then judge, from the target's forward axis, whether he is being
 * looked at or aimed at. The pick-up search leaves its find in `_closestItem` and skips what the
 * claim table lists. The routine after a kill turns that find into a goal and a path.
 */
#include "engine/physics/Physics.h"
#include "game/common/random/RandomTools.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/combat/Sight.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "realtime/Client.h"

using namespace engine;

namespace Bots {

namespace {
/// A bot so many metres or more in front of his target takes himself to be aimed at.
constexpr float AIMED_AT_DISTANCE = 6;
constexpr float KILL_BONUS_DELAY = 1;
}  // namespace

// ---- targets

bool BotAI::IsTargetClose() const { return currentTargetDistance < BotSettings().MaxChaseDistance(); }

void BotAI::SelectEnemyAsTarget() {
    if (!IsCurrentTargetVisibleOrClose()) SelectClosestVisibleTarget();
}

void BotAI::CurrentTargetVisibilityCheck() { _targetVisible = target && CheckTargetVisibility(*target); }

void BotAI::VisibleTurretsSearch() { targetTurret = Sight::TurretVisible(*slaveController); }

/// He turns on an attacker who is nearer than his target.
void BotAI::OnTakesDamage(int attackerId) {
    VehicleController* attacker = BattleController::FindVehicle(attackerId);
    // The null test must come before `AreFriends`, which is handed the attacker. Damage from
    // himself or a friend changes nothing, and neither does a call on a client that is not the
    // master.
    if (!IsInitialized() || !_client->IsMasterClient() || !attacker || IsMe(attackerId) ||
        StaticContainer::AreFriends(slaveController.Get(), attacker))
        return;
    const auto distanceTo = [&](const VehicleController& unit) {
        return glm::distance(BodyPosition(), unit.Body()->WorldPosition());
    };
    // An attacker at the same distance does not displace the target; he has to be strictly nearer.
    if (target && (attacker->IsDead() || distanceTo(*attacker) >= distanceTo(*target))) return;
    target = attacker;
    _targetVisible = true;
}

bool BotAI::TargetIsLookingOnMe() const { return target && DistanceAheadOfTarget() >= 0; }

bool BotAI::TargetIsTryShootingOnMe() const { return target && DistanceAheadOfTarget() >= AIMED_AT_DISTANCE; }

float BotAI::DistanceAheadOfTarget() const {
    // Measures depth along the target's forward axis, not the distance between the two. With the
    // target at the origin facing +z, a bot at (3, 0, 8) gives 8, and one at (3, 0, -2) gives -2,
    // which means behind. Callers must have checked `target` first.
    const SceneObject& body = *target->Body();
    return glm::dot(body.Forward(), BodyPosition() - body.WorldPosition());
}

bool BotAI::CheckIfHumanTargetPreference() const {
    return HumanTargetPreference && !BattleController::Instance->IsTeamMode();
}

/// The range of the seeking radius also gives the seconds between two draws.
Flow BotAI::StartSettingHumanTargetPreference() {
    for (;;) {
        HumanTargetPreference = MiscToolsCommon::random.Next(100) < _gameData->bots.targetHumanChance;
        co_await Seconds(BotSettings().BonusSeekingRadius().RandWithinRange());
    }
}

// ---- pick-ups

void BotAI::FindClosestBonus(bool anyBonus) {
    const glm::vec3 position = slaveController->Position();
    if (!anyBonus) {
        const float radius = BotSettings().BonusSeekingRadius().RandWithinRange();
        // The sphere decides just whether to search. The loop below looks at every bonus item, so
        // its pick may lie outside the radius. Returning here leaves the earlier `_closestItem` in
        // place.
        if (Physics::Current().OverlapSphere(position, radius, LayerMask::Of({"Bonus"})).empty()) return;
    }
    _closestItem = nullptr;
    float nearest = INFINITY;
    for (const Ref<BonusItem>& item : BonusDispatcher::BonusItems()) {
        if (!item || item->IsTaken() || !item->Visible()) continue;
        const float distance = glm::distance(position, item->Owner().WorldPosition());
        // An item claimed under any player id is passed over, so that two bots do not run for the
        // same one.
        if (distance >= nearest || std::ranges::count(*_bonusesAttempts | std::views::values, item) > 0) continue;
        nearest = distance;
        _closestItem = item;
    }
    _closestItem = CheckBonusItemExists();
}

void BotAI::ClaimBonus(BonusItem* item) {
    if (item) (*_bonusesAttempts)[_playerId] = item;
    else _bonusesAttempts->erase(_playerId);
}

/// Goes for what his victim has dropped.
Routine BotAI::WaitForKillBonusToAppear() {
    co_await Seconds(KILL_BONUS_DELAY);
    // The bot may have died, been disabled or left the room during the wait, so everything is
    // tested again.
    if (!IsEnabled() || slaveController->IsDead() || !_client->CurrentRoom()) co_return;
    FindClosestBonus(false);
    // The roaming goal has to be set first: without an item, `GetBonusPosition` returns before it
    // touches the goal, and `UpdatePath` then uses this one.
    if (!_closestItem) FindDestinationWithoutTarget();
    GetBonusPosition(true);
    UpdatePath();
}

}  // namespace Bots
