#pragma once

#include "engine/physics/Physics.h"
#include "game/features/battle/units/soldier/SoldierPart.h"

/// Finds what a soldier's weapon points at, and sets his two sight points.
class SoldierAiming : public SoldierPart {
public:
    static constexpr float SIGHT_DISTANCE = 50, AIM_DISTANCE = 200;

    /// The local player's soldier aims through the middle of the picture.
    void Gunsight();
    /// A copy aims where its stream says, and looks for the surface there.
    void CloneGunsight();

    bool HasHit() const { return _hasHit; }
    /// The last hit of an aiming ray.
    const engine::RaycastHit& AimingHit() const { return _gunsightHit; }

private:
    void Cast(const glm::vec3& origin, const glm::vec3& direction, float distance);

    engine::Inject<engine::Physics> _physics;
    engine::RaycastHit _gunsightHit;
    bool _hasHit = false;
};
