/*
 * Finds what a bot reacts to: an enemy to fight, a turret, and a free pick-up. Rays from Look
 * decide whether an enemy can be seen, while paths on the navigation mesh decide whether one out
 * of sight is still close enough to keep. The searches store what they find, so a stored answer is
 * only as fresh as the last search or measurement. Claims on pick-ups are shared between bots
 * through one map, keyed by player id.
 */
#include "game/features/battle/bots/brain/BotPerception.h"

#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/combat/Sight.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"

using namespace engine;

namespace Bots {

namespace {
constexpr float LOOK_DISTANCE = 200;
/// A bot assumes that his target aims at him if he stands at least so many metres in front of it.
constexpr float AIMED_AT_DISTANCE = 6;
/// Pick-ups nearer than this are not chosen as goals.
constexpr float PATH_UPDATE_LOWER_DISTANCE_LIMIT = 1.45f;
constexpr float BONUS_SHIFT = .5f, BONUS_SAMPLE_DISTANCE = 1;
}  // namespace

// ---- the target

bool BotPerception::IsTargetClose() const { return _currentTargetDistance < _brain.BotSettings().MaxChaseDistance(); }

void BotPerception::SelectEnemyAsTarget() {
    // A target that is out of sight but a short walk away is kept, so another enemy is looked for
    // only when both tests fail.
    if (!IsCurrentTargetVisibleOrClose()) SelectClosestVisibleTarget();
}

/// Without a candidate the old target stays.
void BotPerception::SelectClosestVisibleTarget() {
    const VehicleController& me = _brain.SlaveController();
    const glm::vec3 view = _brain.SoldierControllerSlave().CritCollider()->Owner().Forward();
    // Starting at the limit rules out enemies at or beyond it. With a limit of 50, hits at 40, 45
    // and 30 metres leave the one at 30.
    float nearest = _brain.BotSettings().MinAgrDistance();
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!IsPrey(unit.Get()) || !unit->IsAvailable()) continue;
        const glm::vec3 direction = Normalized(unit->Position() - me.Position());
        if (Angle(direction, view) > FIELD_OF_VIEW / 2) continue;
        const auto [seen, distance] = Look(me.AimPoint(), direction);
        // A wall gives null and a unit in between gives another pointer, so only an enemy who is
        // hit first can pass.
        if (seen != unit.Get() || distance >= nearest) continue;
        nearest = distance;
        _target = unit;
        _targetVisible = true;
    }
}

bool BotPerception::IsPrey(const VehicleController* unit) const {
    return unit && unit->IsAlive() && !_brain.IsMe(unit->PlayerId()) &&
           !StaticContainer::AreFriends(&_brain.SlaveController(), unit) &&
           !(unit->IsBot() && CheckIfHumanTargetPreference());
}

bool BotPerception::CheckIfHumanTargetPreference() const {
    // In a team battle the preference has no effect, so enemy bots stay prey there.
    return HumanTargetPreference && !BattleController::Instance->IsTeamMode();
}

std::pair<const VehicleController*, float> BotPerception::Look(const glm::vec3& from,
                                                               const glm::vec3& direction) const {
    // The layer of the bot's own object is left out, so that the ray does not end on it at its
    // start.
    const int raycastMask = BattleLayers::HitMask() & ~Layers::MaskOf(_brain.Owner().Layer());
    const auto hit = Physics::Current().Raycast(from, direction, LOOK_DISTANCE, raycastMask);
    if (!hit) return {nullptr, LOOK_DISTANCE};
    return {hit->collider->Owner().GetAbove<VehicleController>(), hit->distance};
}

void BotPerception::CurrentTargetVisibilityCheck() { _targetVisible = _target && CheckTargetVisibility(*_target); }

bool BotPerception::CheckTargetVisibility(const VehicleController& unit) const {
    const glm::vec3 eyes = _brain.SlaveController().CritAimPoint();
    return Look(eyes, unit.AimPoint() - eyes).first == &unit;
}

void BotPerception::CalculateCurrentTargetDistance() {
    if (!_target) return;
    const glm::vec3 from = _brain.SlaveController().Position(), to = _target->Position();
    const NavPath path = NavMesh::FindPath(from, to);
    // No path gives the largest float, so that the target counts as too far for a chase. Otherwise
    // the gaps at both ends are added: .5 to the first corner, 12 along the path and 1 after it
    // make 13.5.
    if (path.corners.empty()) _currentTargetDistance = std::numeric_limits<float>::max();
    else
        _currentTargetDistance =
            glm::distance(from, path.corners.front()) + path.Length() + glm::distance(path.corners.back(), to);
}

void BotPerception::UpdateTargetDistance() {
    if (_target) TargetDistance = glm::distance(_brain.BodyPosition(), _target->Body()->WorldPosition());
}

/// He turns on an attacker who is nearer than his target.
void BotPerception::OnTakesDamage(int attackerId) {
    VehicleController* attacker = BattleController::FindVehicle(attackerId);
    if (!_brain.IsThinking() || !attacker || _brain.IsMe(attackerId) ||
        StaticContainer::AreFriends(&_brain.SlaveController(), attacker))
        return;
    const auto distanceTo = [&](const VehicleController& unit) {
        return glm::distance(_brain.BodyPosition(), unit.Body()->WorldPosition());
    };
    if (_target && (attacker->IsDead() || distanceTo(*attacker) >= distanceTo(*_target))) return;
    _target = attacker;
    // Taken as seen without a ray, until CurrentTargetVisibilityCheck tests it.
    _targetVisible = true;
}

void BotPerception::ForgetTarget(int playerId) {
    if (_target && _target->PlayerId() == playerId) _target = nullptr;
}

bool BotPerception::TargetIsLookingOnMe() const { return _target && DistanceAheadOfTarget() >= 0; }

bool BotPerception::TargetIsTryShootingOnMe() const { return _target && DistanceAheadOfTarget() >= AIMED_AT_DISTANCE; }

// Projects the offset to the bot on the target's forward axis, so steps sideways change nothing.
// For a target at the origin facing +z, a bot at (3, 0, 8) gives 8 and counts as aimed at, while
// (3, 0, 4) gives 4 and is merely in front. Needs a target, which both callers check first.
float BotPerception::DistanceAheadOfTarget() const {
    const SceneObject& body = *_target->Body();
    return glm::dot(body.Forward(), _brain.BodyPosition() - body.WorldPosition());
}

// ---- turrets and pick-ups

void BotPerception::VisibleTurretsSearch() { _targetTurret = Sight::TurretVisible(_brain.SlaveController()); }

bool BotPerception::IsOnOffer(const BonusItem* item) { return item && item->Visible() && !item->IsTaken(); }

void BotPerception::FindClosestBonus(bool anyBonus) {
    const glm::vec3 position = _brain.SlaveController().Position();
    if (!anyBonus) {
        const float radius = _brain.BotSettings().BonusSeekingRadius().RandWithinRange();
        // The sphere only opens the search: once a pick-up lies within it, the loop below compares
        // all those on the dispatcher's list, whatever their distance.
        if (Physics::Current().OverlapSphere(position, radius, LayerMask::Of({"Bonus"})).empty()) return;
    }
    _closestItem = nullptr;
    float nearest = INFINITY;
    for (const Ref<BonusItem>& item : BonusDispatcher::BonusItems()) {
        if (!IsOnOffer(item.Get())) continue;
        const float distance = glm::distance(position, item->Owner().WorldPosition());
        // Skips a pick-up that is claimed, his own claim included.
        if (distance >= nearest || std::ranges::count(*_bonusesAttempts | std::views::values, item) > 0) continue;
        nearest = distance;
        _closestItem = item;
    }
    _closestItem = CheckBonusItemExists();
}

BonusItem* BotPerception::CheckBonusItemExists() {
    // Cleared first, so that each early return leaves no pick-up chosen; it is set again only once
    // a place beside it is found.
    BonusItem* item = std::exchange(_closestItem, nullptr).Get();
    if (!IsOnOffer(item) || glm::distance(item->Owner().WorldPosition(), _brain.SlaveController().Position()) <=
                                PATH_UPDATE_LOWER_DISTANCE_LIMIT)
        return nullptr;
    const auto shift = [] { return float(Random::Current().Range(-1, 1)) * BONUS_SHIFT; };
    const auto place = NavMesh::Sample(item->GroundPosition() + glm::vec3{shift(), 0, shift()}, BONUS_SAMPLE_DISTANCE);
    if (!place) return nullptr;
    _navMeshHit = *place;
    _closestItem = item;
    return item;
}

void BotPerception::ClaimBonus(BonusItem* item) const {
    // One entry for each player id, so a new claim replaces the bot's earlier one.
    if (item) (*_bonusesAttempts)[_brain.PlayerId()] = item;
    else _bonusesAttempts->erase(_brain.PlayerId());
}

void BotPerception::ForgetAll() {
    _target = nullptr;
    _targetTurret = nullptr;
    _closestItem = nullptr;
    ClaimBonus(nullptr);
}

}  // namespace Bots
