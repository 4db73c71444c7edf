/*
 * Gives a soldier's brain its eyes and its sense of distance. Look casts the ray on which both the
 * choice of a target and the check of the present one rest, and IsPrey first sorts out whoever is
 * no enemy. A walk is measured along the navigation mesh, not in a straight line.
 * CheckBonusItemExists keeps or drops the chosen pick-up and leaves a point of the mesh in
 * `_navMeshHit`, which GetBonusPosition takes as the goal.
 */
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/bots/brain/SoldierBotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/pickups/BonusItem.h"

using namespace engine;

namespace Bots {

namespace {
constexpr float LOOK_DISTANCE = 200;
/// A pick-up that is nearer is no goal.
constexpr float PATH_UPDATE_LOWER_DISTANCE_LIMIT = 1.45f;
constexpr float BONUS_SHIFT = .5f, BONUS_SAMPLE_DISTANCE = 1;
}  // namespace

bool SoldierBotAI::IsPrey(const VehicleController* unit) const {
    // The null test must stay first, since the others read the unit.
    return unit && unit->IsAlive() && !IsMe(unit->PlayerId()) &&
           !StaticContainer::AreFriends(slaveController.Get(), unit) &&
           !(unit->IsBot() && CheckIfHumanTargetPreference());
}

std::pair<const VehicleController*, float> SoldierBotAI::Look(const glm::vec3& from, const glm::vec3& direction) const {
    // His own layer is masked out, or the ray could end on himself.
    const int raycastMask = BattleLayers::HitMask() & ~Layers::MaskOf(Owner().Layer());
    const auto hit = _physics->Raycast(from, direction, LOOK_DISTANCE, raycastMask);
    if (!hit) return {nullptr, LOOK_DISTANCE};
    return {hit->collider->Owner().GetAbove<VehicleController>(), hit->distance};
}

/// Without a candidate the old target stays.
void SoldierBotAI::SelectClosestVisibleTarget() {
    const glm::vec3 view = _soldierController->CritCollider()->Owner().Forward();
    float nearest = BotSettings().MinAgrDistance();
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!IsPrey(unit.Get()) || !unit->IsAvailable()) continue;
        const glm::vec3 direction = Normalized(unit->Position() - slaveController->Position());
        if (Angle(direction, view) > FIELD_OF_VIEW / 2) continue;
        const auto [seen, distance] = Look(slaveController->AimPoint(), direction);
        // Nearness is judged by the ray's hit, and each accepted enemy lowers the limit for the
        // rest.
        if (seen != unit.Get() || distance >= nearest) continue;
        nearest = distance;
        target = unit;
        _targetVisible = true;
    }
}

bool SoldierBotAI::CheckTargetVisibility(const VehicleController& unit) const {
    const glm::vec3 eyes = slaveController->CritAimPoint();
    // Unlike the choice of a target, this asks nothing about the field of view, so a target behind
    // him can stay visible.
    return Look(eyes, unit.AimPoint() - eyes).first == &unit;
}

void SoldierBotAI::CalculateCurrentTargetDistance() {
    if (!target) return;
    const glm::vec3 from = slaveController->Position(), to = target->Position();
    const NavPath path = NavMesh::FindPath(from, to);
    // Tested first, since an empty path has no front or back corner to measure from.
    if (path.corners.empty()) currentTargetDistance = std::numeric_limits<float>::max();
    else
        currentTargetDistance =
            glm::distance(from, path.corners.front()) + path.Length() + glm::distance(path.corners.back(), to);
}

bool SoldierBotAI::IsOnOffer(const BonusItem* item) { return item && item->Visible() && !item->IsTaken(); }

BonusItem* SoldierBotAI::CheckBonusItemExists() {
    BonusItem* item = std::exchange(_closestItem, nullptr).Get();
    if (!IsOnOffer(item) ||
        glm::distance(item->Owner().WorldPosition(), slaveController->Position()) <= PATH_UPDATE_LOWER_DISTANCE_LIMIT)
        return nullptr;
    const auto shift = [] { return float(Random::Current().Range(-1, 1)) * BONUS_SHIFT; };
    const auto place = NavMesh::Sample(item->GroundPosition() + glm::vec3{shift(), 0, shift()}, BONUS_SAMPLE_DISTANCE);
    // With no mesh within a metre of the shifted point the pick-up is given up, and `_navMeshHit`
    // keeps its former value.
    if (!place) return nullptr;
    _navMeshHit = *place;
    _closestItem = item;
    return item;
}

}  // namespace Bots
