#include "engine/animation/HumanRig.h"

COMPONENT(engine::HumanRig, _leftFoot, _rightFoot, _leftFootGoal, _rightFootGoal, _leftHand, _rightHand, _head,
          _ankleHeight);

namespace engine {

namespace {
constexpr float LEAST_LIFT = .004f;           // metres above the ankle's height from which a foot is in the air
constexpr float STRAIGHTEST = .999f;          // of a limb's length: a fully straight joint would have no direction
constexpr glm::vec3 ELBOW_POLE{1, -1, -.2f};  // where the right elbow points, seen from the chest
constexpr glm::vec3 FORWARD{0, 0, 1};

void TurnTowards(SceneObject& joint, const glm::quat& rotation, float weight) {
    if (weight > 0) joint.SetRotation(weight < 1 ? Slerp(joint.Rotation(), rotation, weight) : rotation);
}

/// The turn of a bone that hangs along the direction and swings around the hinge.
glm::quat HangingAlong(const glm::vec3& direction, const glm::vec3& hinge) {
    return glm::quat_cast(glm::mat3(hinge, -direction, glm::cross(direction, hinge)));
}
}  // namespace

void HumanRig::OnWake() {
    for (const Ref<SceneObject>& end : {_leftFoot, _rightFoot, _leftHand, _rightHand}) {
        const Limb limb(*end);
        for (SceneObject* joint : {&limb.upper, &limb.lower, &limb.end})
            _relaxed.emplace_back(joint, joint->Rotation());
    }
    _relaxed.emplace_back(_head, _head->Rotation());
}

void HumanRig::OnEnabled() {
    for (Foothold& foothold : _footholds) foothold.Forget();
}

void HumanRig::Relax() {
    for (const auto& [joint, rotation] : _relaxed) joint->SetRotation(rotation);
}

void HumanRig::Reach(const IkGoals& goals, float lookWeight, float lookLimit, float seconds) {
    const glm::mat3 axes(Owner().ToWorld());
    _origin = Owner().WorldPosition();
    if (!std::isnormal(glm::determinant(axes)) || !IsFinite(_origin)) return;
    _toOwn = glm::inverse(axes);
    _turn = Owner().WorldRotation();
    _yaw = glm::degrees(std::atan2(axes[2].x, axes[2].z));

    PlaceFoot(0, seconds);
    PlaceFoot(1, seconds);
    PlaceHand(*_leftHand, goals.hands[std::size_t(IkGoal::LeftHand)]);
    PlaceHand(*_rightHand, goals.hands[std::size_t(IkGoal::RightHand)]);
    if (goals.lookAt) Look(ToOwn(*goals.lookAt), lookWeight, lookLimit);
}

HumanRig::Frame HumanRig::FrameOf(const SceneObject& joint) const {
    Frame frame;
    for (const SceneObject* each = &joint; each && each != &Owner(); each = each->Parent())
        frame = {each->Position() + each->Rotation() * frame.position, each->Rotation() * frame.rotation};
    return frame;
}

void HumanRig::PlaceFoot(std::size_t side, float seconds) {
    const Limb leg(side == 0 ? *_leftFoot : *_rightFoot);
    const Frame goal = FrameOf(side == 0 ? *_leftFootGoal : *_rightFootGoal), hips = FrameOf(*leg.upper.Parent());
    const bool isLifted = goal.position.y > _ankleHeight + LEAST_LIFT;
    const Foothold::Stance stance = _footholds[side].Follow({Owner().ToWorld(goal.position), _yaw}, isLifted,
                                                            !_footholds[1 - side].IsInTheAir(), seconds);
    const glm::quat turn = glm::angleAxis(glm::radians(stance.yaw - _yaw), glm::vec3(0, 1, 0)) * goal.rotation;

    // The knee points between the hips' front and the toes, and swings up with the thigh.
    const glm::vec3 position = ToOwn(stance.position), right(1, 0, 0);
    const glm::vec3 pole = glm::cross(position - hips.position - hips.rotation * leg.upper.Position(),
                                      hips.rotation * right + turn * right);
    const glm::quat shin = Bend(leg, hips, position, pole, Bends::Forwards, 1);
    leg.end.SetRotation(glm::conjugate(shin) * turn);
}

void HumanRig::PlaceHand(SceneObject& hand, const IkTarget& target) {
    if (target.positionWeight <= 0 && target.rotationWeight <= 0) return;
    const Limb arm(hand);
    const Frame chest = FrameOf(*arm.upper.Parent());
    const glm::vec3 pole = chest.rotation * (ELBOW_POLE * glm::vec3(arm.upper.Position().x < 0 ? -1 : 1, 1, 1));
    const glm::quat forearm = Bend(arm, chest, ToOwn(target.position), pole, Bends::Backwards, target.positionWeight);
    TurnTowards(hand, glm::conjugate(_turn * forearm) * target.rotation, target.rotationWeight);
}

void HumanRig::Look(const glm::vec3& point, float weight, float limit) {
    const Frame chest = FrameOf(*_head->Parent());
    const glm::vec3 direction = point - chest.position - chest.rotation * _head->Position();
    const glm::vec3 allowed = RotateTowards(chest.rotation * FORWARD, direction, limit);
    TurnTowards(*_head, glm::conjugate(chest.rotation) * LookRotation(allowed), weight);
}

/// Two-bone IK: brings the limb's end as near to the goal as it reaches, with the middle joint towards the pole.
/// Returns the turn of the lower bone in the rig's space.
glm::quat HumanRig::Bend(const Limb& limb, const Frame& base, const glm::vec3& goal, const glm::vec3& pole, Bends bends,
                         float weight) {
    const float upper = glm::length(limb.lower.Position()), lower = glm::length(limb.end.Position());
    const glm::vec3 toGoal = goal - base.position - base.rotation * limb.upper.Position();
    const glm::vec3 along = Normalized(toGoal), aside = Normalized(pole - along * glm::dot(pole, along));
    if (along != glm::vec3(0) && aside != glm::vec3(0) && upper > 0 && lower > 0) {
        const float reach = Clamp(glm::length(toGoal), std::abs(upper - lower) + .01f, (upper + lower) * STRAIGHTEST);
        const float ahead = (upper * upper - lower * lower + reach * reach) / (2 * reach);
        const glm::vec3 middle = along * ahead + aside * std::sqrt(std::max(0.f, upper * upper - ahead * ahead));
        const glm::vec3 hinge = bends == Bends::Forwards ? glm::cross(aside, along) : glm::cross(along, aside);
        const glm::quat upperTurn = HangingAlong(glm::normalize(middle), hinge);
        const glm::quat lowerTurn = HangingAlong(glm::normalize(along * reach - middle), hinge);
        TurnTowards(limb.upper, glm::conjugate(base.rotation) * upperTurn, weight);
        TurnTowards(limb.lower, glm::conjugate(upperTurn) * lowerTurn, weight);
    }
    return base.rotation * limb.upper.Rotation() * limb.lower.Rotation();
}

}  // namespace engine
