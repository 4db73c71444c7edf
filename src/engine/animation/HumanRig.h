#pragma once
#include "engine/animation/Foothold.h"
#include "engine/animation/IkGoals.h"

namespace engine {

/// The limbs and the head of a figure, for an Animator's inverse kinematics. A limb is its hand or foot and the two
/// joints above; each hangs down its parent's y axis. The feet reach for goal objects, which clips key.
class HumanRig final : public Component {
public:
    /// Puts the joints that Reach has turned back as they were.
    void Relax();
    void Reach(const IkGoals& goals, float lookWeight, float lookLimit, float seconds);

protected:
    void OnWake() override;
    void OnEnabled() override;

private:
    /// A place and a turn in the rig's own space, where a stretched figure has its true proportions.
    struct Frame {
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
    };
    struct Limb {
        SceneObject &upper, &lower, &end;
        explicit Limb(SceneObject& last) : upper(*last.Parent()->Parent()), lower(*last.Parent()), end(last) {}
    };
    /// Whether the middle joint points along the limb's own z, as a knee does, or against it, as an elbow.
    enum class Bends { Forwards, Backwards };

    Frame FrameOf(const SceneObject& joint) const;
    glm::vec3 ToOwn(const glm::vec3& point) const { return _toOwn * (point - _origin); }
    void PlaceFoot(std::size_t side, float seconds);
    void PlaceHand(SceneObject& hand, const IkTarget& target);
    void Look(const glm::vec3& point, float weight, float limit);
    static glm::quat Bend(const Limb& limb, const Frame& base, const glm::vec3& goal, const glm::vec3& pole,
                          Bends bends, float weight);

    Ref<SceneObject> _leftFoot, _rightFoot, _leftFootGoal, _rightFootGoal, _leftHand, _rightHand, _head;
    float _ankleHeight = 0;  // of a foot's goal while the foot is planted

    std::vector<std::pair<Ref<SceneObject>, glm::quat>> _relaxed;
    std::array<Foothold, 2> _footholds;
    // The rig's place in the world during Reach:
    glm::vec3 _origin{0};
    glm::mat3 _toOwn{1};
    glm::quat _turn{1, 0, 0, 0};
    float _yaw = 0;
};

}  // namespace engine
