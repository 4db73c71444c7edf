#pragma once
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"

/// A camera over the walker's shoulder. The arrow keys turn it, and so aim.
class YardCamera final : public engine::Component {
public:
    float Yaw() const { return _yaw; }
    void Turn(float yaw, float pitch);
    /// The object in the middle of the picture, beyond the walker.
    std::optional<engine::RaycastHit> Target() const;
    /// The target, or a point far ahead.
    glm::vec3 AimPoint() const;

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    glm::quat View() const { return engine::FromEuler({_pitch, _yaw, 0}); }
    glm::vec3 Shoulder() const;
    glm::vec3 FreePlace(const glm::vec3& from, const glm::vec3& way) const;

    engine::Inject<engine::Input> _input;
    engine::Inject<engine::Physics> _physics;
    engine::Ref<engine::SceneObject> _walker;
    engine::LayerMask _obstacles, _targets;
    float _yaw = 0, _pitch = 6;
};
