#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/animation/IkGoals.h"
#include "engine/animation/StateBehaviour.h"

namespace engine {

class HumanRig;

/// Poses the joints below its object by a controller's clips, after OnFrame and before OnLateFrame, visible or not.
/// With a HumanRig on the same object, inverse kinematics (IK) then move feet, hands and head to their goals.
class Animator final : public Component {
public:
    Animator();
    ~Animator() override;

    const ControllerPointer& Controller() const { return _controller; }

    /// All of these throw if the controller has no such parameter of that kind.
    bool GetBool(NameHash name) const;
    void SetBool(NameHash name, bool value);
    float GetFloat(NameHash name) const;
    /// A value that is not finite is ignored.
    void SetFloat(NameHash name, float value);
    int GetInteger(NameHash name) const;
    void SetInteger(NameHash name, int value);
    /// A trigger lasts until a transition uses it, or it is reset.
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);

    /// During a fade this is the new state. Layers count from 0.
    AnimatorStateInfo CurrentState(std::size_t layer = 0) const;
    /// The root velocity of the last pose, in the world. The animator never moves its object.
    glm::vec3 Velocity() const { return Owner().WorldRotation() * _rootVelocity; }

    /// Raised in each frame between the pose and the IK: the moment to set goals. They last until they are set again.
    Event<> onIk;
    IkTarget& Goal(IkGoal goal) { return _goals.hands.at(std::size_t(goal)); }
    void SetLookAtPosition(const glm::vec3& point) { _goals.lookAt = point; }
    void SetLookAtWeight(float weight) { _lookWeight = weight; }

protected:
    void OnWake() override;
    void OnEnabled() override { _lastPosition.reset(); }

private:
    struct Playback;
    void Animate();
    bool Bind();
    void MeasureGround(float seconds);
    void Play(float seconds);
    float& ValueOf(NameHash name, AnimatorController::Kind kind) const;
    std::span<float> Values() const;
    void ComplainOnce(std::string_view what);

    ControllerPointer _controller;
    float _lookWeight = 1;

    mutable std::vector<float> _values;  // of the parameters; filled at first use
    std::unique_ptr<Playback> _playback;
    Ref<HumanRig> _rig;
    IkGoals _goals;
    glm::vec3 _rootVelocity{0};
    glm::vec2 _groundVelocity{0};
    std::optional<glm::vec3> _lastPosition;
    bool _wasRefused = false, _hasComplained = false;
};

}  // namespace engine
