#pragma once
#include "engine/animation/Foothold.h"
#include "engine/animation/IkGoals.h"
#include "engine/physics/LayerMask.h"

namespace engine {

/// The limbs and the head of a figure, for an Animator's inverse kinematics. A limb is its hand or foot and the two
/// joints above; each hangs down its parent's y axis. The feet reach for goal objects, which clips key.
class HumanRig final : public Component {
public:
    /// Whether planted feet keep their spot in the world. On a turntable they must not.
    void SetHoldsFeet(bool holds) { _holdsFeet = holds; }

    /// The three steps of a frame. Relax undoes the other two before the clips pose the figure; Stand may lower the
    /// hips, so the hands' goals are taken after it.
    void Relax();
    void Stand(float seconds);
    void Reach(const IkGoals& goals, float lookWeight);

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

    struct Foot {
        Foothold hold;
        Frame wanted;
        float groundHeight = 0;  // under the foot, above the rig's origin
        glm::vec3 groundNormal{0, 1, 0};
    };

    bool TakePlace();
    Frame FrameOf(const SceneObject& joint) const;
    glm::vec3 ToOwn(const glm::vec3& point) const { return _toOwn * (point - _origin); }
    float FindFootstep(Foot& foot, const SceneObject& goalObject, bool mayStep, float seconds);
    void FeelGround(Foot& foot, const glm::vec3& position, float seconds) const;
    void PlaceFoot(SceneObject& joint, const Frame& wanted);
    void PlaceHand(SceneObject& hand, const IkTarget& target);
    void Look(const glm::vec3& point, float weight);
    static glm::quat Bend(const Limb& limb, const Frame& base, const glm::vec3& goal, const glm::vec3& pole,
                          Bends bends, float weight);

    Ref<SceneObject> _leftFoot, _rightFoot, _leftFootGoal, _rightFootGoal, _leftHand, _rightHand, _head;
    float _ankleHeight = 0;  // of a foot's goal while the foot is planted
    LayerMask _ground{0};    // what the feet stand on
    bool _holdsFeet = true;

    std::vector<std::pair<Ref<SceneObject>, glm::quat>> _relaxed;
    std::array<Foot, 2> _feet;
    float _crouch = 0;         // how far the hips are lowered for a foot on lower ground
    glm::vec3 _posedHips{0};   // where they were before that
    float _unevenSeconds = 0;  // for how much longer the feet seek the ground
    bool _isPlaced = false;
    // The rig's place in the world in this frame:
    glm::vec3 _origin{0};
    glm::mat3 _toOwn{1};
    glm::quat _turn{1, 0, 0, 0};
    float _yaw = 0;
};

}  // namespace engine
