#pragma once
#include "engine/animation/IkGoals.h"

/// Where one hand holds a weapon: a target on the weapon, and that weapon's correction to it.
struct HandGrip {
    engine::Ref<engine::SceneObject> target;
    glm::vec3 offset{0}, rotationOffset{0};  // in the target's own space; the rotation in degrees

    void SetOffsets(const glm::vec3& position, const glm::vec3& angles) {
        offset = position;
        rotationOffset = angles;
    }
    glm::vec3 Position() const { return target->ToWorld(offset); }
    glm::quat Rotation() const { return target->WorldRotation() * engine::FromEuler(rotationOffset); }
    /// Without a target the hand is free.
    engine::IkTarget Goal(float weight) const {
        return target ? engine::IkTarget{Position(), Rotation(), weight, weight} : engine::IkTarget{};
    }
};
