#include "game/features/battle/units/soldier/SoldierAiming.h"

#include "engine/graphics/Camera.h"
#include "game/features/battle/units/soldier/SoldierClone.h"

using namespace engine;

COMPONENT(SoldierAiming);

namespace {
/// A copy's ray begins 1 m before the streamed point and ends half a metre behind it.
constexpr float CLONE_RAY_LENGTH = 1.5f;
}  // namespace

void SoldierAiming::Gunsight() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    SoldierController& soldier = Soldier();
    const glm::vec3 lens = camera->Owner().WorldPosition(), forward = camera->Owner().Forward();
    soldier.gunSightPoint = soldier.camSightPoint = lens + forward * SIGHT_DISTANCE;
    _hasHit = false;
    if (!soldier.IsAiming() && !soldier.IsSprintAiming()) return;

    Cast(lens, forward, AIM_DISTANCE);
    if (_hasHit) soldier.gunSightPoint = _gunsightHit.point;
}

void SoldierAiming::CloneGunsight() {
    SoldierController& soldier = Soldier();
    const glm::vec3 point = soldier.Clone().GunSightPointSync();
    const glm::vec3 back = Normalized(soldier.WeaponPosition() - point);
    Cast(point + back, -back, CLONE_RAY_LENGTH);
    soldier.gunSightPoint = point;
}

void SoldierAiming::Cast(const glm::vec3& origin, const glm::vec3& direction, float distance) {
    const auto hit = _physics->Raycast(origin, direction, distance, Unit().HitMask());
    _hasHit = hit.has_value();
    if (hit) _gunsightHit = *hit;
}
