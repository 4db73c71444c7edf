#include "engine/animation/HumanRig.h"

#include "engine/physics/Physics.h"

COMPONENT(engine::HumanRig, _leftFoot, _rightFoot, _leftFootGoal, _rightFootGoal, _leftHand, _rightHand, _head,
          _ankleHeight, _ground);

namespace engine {

namespace {
constexpr float LEAST_LIFT = .004f;           // metres above the ankle's height from which a foot is in the air
constexpr float STRAIGHTEST = .999f;          // of a limb's length: a fully straight joint would have no direction
constexpr glm::vec3 ELBOW_POLE{1, -1, -.2f};  // where the right elbow points, seen from the chest
constexpr glm::vec3 FORWARD{0, 0, 1}, UP{0, 1, 0};
constexpr float HIGHEST_STEP = .35f;  // metres above or below the body at which a foot finds ground
constexpr float CLIMB_SPEED = 6;      // metres a second at which a foot follows the ground's height
constexpr float DEEPEST_CROUCH = .2f, CROUCH_SECONDS = .08f;
constexpr float LEVEL = 1e-3f;    // metres of height that count as none
constexpr float LOOK_LIMIT = 75;  // degrees between the head and the chest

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

void HumanRig::OnEnabled() { _feet = {}; }

void HumanRig::Relax() {
    for (const auto& [joint, rotation] : _relaxed) joint->SetRotation(rotation);
    if (_crouch > 0 && _isPlaced) Limb(*_leftFoot).upper.Parent()->SetPosition(_posedHips);
}

void HumanRig::Stand(float seconds) {
    const float heightBefore = _origin.y;
    _isPlaced = TakePlace();
    if (!_isPlaced) return;
    // Level ground costs no rays: the feet seek it only after the body has risen or sunk, and until they are level.
    const bool isUneven = std::abs(_origin.y - heightBefore) > LEVEL ||
                          std::abs(_feet[0].groundHeight) + std::abs(_feet[1].groundHeight) > LEVEL;
    _unevenSeconds = isUneven ? .3f : _unevenSeconds - seconds;

    const float left = FindFootstep(_feet[0], *_leftFootGoal, !_feet[1].hold.IsInTheAir(), seconds);
    const float right = FindFootstep(_feet[1], *_rightFootGoal, !_feet[0].hold.IsInTheAir(), seconds);
    const float crouch = Clamp(-std::min(left, right), 0, DEEPEST_CROUCH);
    _crouch = Lerp(_crouch, crouch, 1 - std::exp(-seconds / CROUCH_SECONDS));
    if (_crouch < LEVEL) _crouch = 0;
    SceneObject& hips = *Limb(*_leftFoot).upper.Parent();
    _posedHips = hips.Position();
    hips.SetPosition(_posedHips - UP * _crouch);
    PlaceFoot(*_leftFoot, _feet[0].wanted);
    PlaceFoot(*_rightFoot, _feet[1].wanted);
}

/// False for a figure that a scale of 0 has flattened.
bool HumanRig::TakePlace() {
    const glm::mat3 axes(Owner().ToWorld());
    _origin = Owner().WorldPosition();
    if (!std::isnormal(glm::determinant(axes)) || !IsFinite(_origin)) return false;
    _toOwn = glm::inverse(axes);
    _turn = Owner().WorldRotation();
    _yaw = glm::degrees(std::atan2(axes[2].x, axes[2].z));
    return true;
}

void HumanRig::Reach(const IkGoals& goals, float lookWeight) {
    if (!_isPlaced) return;
    PlaceHand(*_leftHand, goals.hands[std::size_t(IkGoal::LeftHand)]);
    PlaceHand(*_rightHand, goals.hands[std::size_t(IkGoal::RightHand)]);
    if (goals.lookAt) Look(ToOwn(*goals.lookAt), lookWeight);
}

HumanRig::Frame HumanRig::FrameOf(const SceneObject& joint) const {
    Frame frame;
    for (const SceneObject* each = &joint; each && each != &Owner(); each = each->Parent())
        frame = {each->Position() + each->Rotation() * frame.position, each->Rotation() * frame.rotation};
    return frame;
}

/// Works out where the foot belongs, and returns how high its sole is above the rig's origin.
float HumanRig::FindFootstep(Foot& foot, const SceneObject& goalObject, bool mayStep, float seconds) {
    const Frame goal = FrameOf(goalObject);
    const bool isLifted = goal.position.y > _ankleHeight + LEAST_LIFT;
    if (!_holdsFeet) foot.hold = {};
    const Foothold::Stance stance =
        foot.hold.Follow({Owner().ToWorld(goal.position), _yaw}, isLifted, mayStep, seconds);
    foot.wanted = {{}, glm::angleAxis(glm::radians(stance.yaw - _yaw), UP) * goal.rotation};
    if (_unevenSeconds > 0 && Physics::IsThere()) {
        FeelGround(foot, stance.position, seconds);
        foot.wanted.rotation = FromToRotation(UP, glm::conjugate(_turn) * foot.groundNormal) * foot.wanted.rotation;
    }
    foot.wanted.position = ToOwn(stance.position + UP * foot.groundHeight);
    return foot.wanted.position.y - _ankleHeight;
}

void HumanRig::FeelGround(Foot& foot, const glm::vec3& position, float seconds) const {
    const glm::vec3 above(position.x, _origin.y + HIGHEST_STEP, position.z);
    const auto hit = Physics::Current().Raycast(above, -UP, 2 * HIGHEST_STEP, _ground, Triggers::Ignore);
    foot.groundHeight = MoveTowards(foot.groundHeight, hit ? hit->point.y - _origin.y : 0, CLIMB_SPEED * seconds);
    foot.groundNormal = MoveTowards(foot.groundNormal, hit ? hit->normal : UP, CLIMB_SPEED * seconds);
}

void HumanRig::PlaceFoot(SceneObject& joint, const Frame& wanted) {
    const Limb leg(joint);
    const Frame hips = FrameOf(*leg.upper.Parent());
    // The knee points between the hips' front and the toes, and swings up with the thigh.
    const glm::vec3 right(1, 0, 0), toFoot = wanted.position - hips.position - hips.rotation * leg.upper.Position();
    const glm::vec3 pole = glm::cross(toFoot, hips.rotation * right + wanted.rotation * right);
    const glm::quat shin = Bend(leg, hips, wanted.position, pole, Bends::Forwards, 1);
    joint.SetRotation(glm::conjugate(shin) * wanted.rotation);
}

void HumanRig::PlaceHand(SceneObject& hand, const IkTarget& target) {
    if (target.positionWeight <= 0 && target.rotationWeight <= 0) return;
    const Limb arm(hand);
    const Frame chest = FrameOf(*arm.upper.Parent());
    const glm::vec3 pole = chest.rotation * (ELBOW_POLE * glm::vec3(arm.upper.Position().x < 0 ? -1 : 1, 1, 1));
    const glm::quat forearm = Bend(arm, chest, ToOwn(target.position), pole, Bends::Backwards, target.positionWeight);
    TurnTowards(hand, glm::conjugate(_turn * forearm) * target.rotation, target.rotationWeight);
}

void HumanRig::Look(const glm::vec3& point, float weight) {
    const Frame chest = FrameOf(*_head->Parent());
    const glm::vec3 direction = point - chest.position - chest.rotation * _head->Position();
    const glm::vec3 allowed = RotateTowards(chest.rotation * FORWARD, direction, LOOK_LIMIT);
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
