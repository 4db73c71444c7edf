/*
 * Answers each question of sight with simple tests first and a physics query last. A unit needs
 * its target in front of the weapon and a ray that meets the target before anything else. A turret
 * looks in all directions and needs only a line that is free of two layers, so other units do not
 * block it.
 */
#include "game/features/battle/combat/Sight.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

namespace {
// Limits the rays of units only; a turret's line runs the whole way to its target.
constexpr float MAX_VISIBLE_DISTANCE = 500;
/// Above the weapon, so that low cover and the viewer's own head do not block the ray.
constexpr float EYE_HEIGHT = 2;

bool IsInFront(const VehicleController& viewer, const glm::vec3& place) {
    // The sign of the dot product on the ground plane decides, and height is ignored. With forward
    // along z, a place 5 to the side and level passes with 0, while one slightly behind gives a
    // negative value and fails.
    const glm::vec3 way = place - viewer.Position(), forward = viewer.WeaponForward();
    return viewer.WeaponKit() && way.x * forward.x + way.z * forward.z >= 0;
}

template <class Target> bool IsHitFirst(const VehicleController& viewer, const Target& target, const glm::vec3& aim) {
    // Raised along the unit's own up axis, so the eye leans with a unit that stands on a slope.
    const glm::vec3 eye = viewer.WeaponPosition() + viewer.Owner().Up() * EYE_HEIGHT;
    const auto hit = Physics::Current().Raycast(eye, aim - eye, MAX_VISIBLE_DISTANCE);
    // The collider may sit on a child object, hence the search upwards for the target. A ray that
    // hits nothing within its range counts as not seen.
    return hit && hit->collider->Owner().GetAbove<Target>() == &target;
}

bool IsLineFree(const glm::vec3& from, const glm::vec3& to) {
    // The mask has one bit for each layer that blocks: layers 3 and 5, for example, would give 8 +
    // 32 = 40.
    return !Physics::Current().Linecast(from, to, 1 << Layers::Named("Terrain") | 1 << Layers::Named("Default"));
}
}  // namespace

bool Sight::CanSeeByAngle(const VehicleController& viewer, const VehicleController& target) {
    // A unit passes for itself without the test of direction.
    return viewer.PlayerId() == target.PlayerId() || IsInFront(viewer, target.Position());
}

bool Sight::CanSeeTurretByAngle(const VehicleController& viewer, const BaseTurret& target) {
    return IsInFront(viewer, target.Owner().WorldPosition());
}

bool Sight::CanSee(const VehicleController& viewer, const VehicleController& target) {
    return CanSeeByAngle(viewer, target) && viewer.WeaponKit() && target.WeaponKit() && viewer.IsAlive() &&
           target.IsAlive() && IsHitFirst(viewer, target, target.WeaponPosition());
}

bool Sight::CanSeeTurret(const VehicleController& viewer, const BaseTurret& target) {
    return CanSeeTurretByAngle(viewer, target) && viewer.IsAlive() &&
           IsHitFirst(viewer, target, target.Owner().WorldPosition());
}

bool Sight::CanSeeTurret(const BaseTurret& viewer, const BaseTurret& target) {
    // Aims half the target's height above its position.
    return !viewer.IsDestroyed() && !target.IsDestroyed() &&
           IsLineFree(viewer.LookPosition(), target.Owner().WorldPosition() + glm::vec3(0, target.Height() / 2, 0));
}

bool Sight::CanSeePlayer(const BaseTurret& viewer, const VehicleController& target) {
    // A body without a collider has no centre to draw the line to, and so neither sees nor is seen
    // here.
    const Collider *from = viewer.BodyCollider(), *to = target.BodyCollider();
    return target.IsAlive() && from && to && IsLineFree(from->WorldBounds().center, to->WorldBounds().center);
}

// Returns the first match in the table's order, which need not be the nearest.
BaseTurret* Sight::TurretVisible(const VehicleController& viewer) {
    for (const auto& [viewId, turret] : *BattleController::allTurrets)
        if (turret && !turret->IsFriend(viewer) && CanSeeTurret(viewer, *turret)) return turret.Get();
    return nullptr;
}
