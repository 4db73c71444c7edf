#include "engine/physics/RigidBody.h"

#include "engine/physics/Physics.h"
#include "engine/physics/simulation/Finite.h"
#include "engine/physics/simulation/Simulation.h"
#include "engine/text/Strings.h"

COMPONENT(engine::RigidBody, mass, drag, angularDrag, friction, bounce, contactLoss, frozen, useGravity, isContinuous,
          isWalking, isNudging, _isKinematic, _velocity);

namespace engine {

namespace {
constexpr float FASTEST = 1000, FASTEST_SPIN = 50;
constexpr float SLOWEST = 2e-3f;  // below this a body keeps its pose, so that a resting one is not drawn again
constexpr float EASING_SECONDS = .06f;

glm::vec3 Without(const glm::vec3& vector, const glm::bvec3& axes) { return glm::mix(vector, glm::vec3(0), axes); }
}  // namespace

bool ReadText(FrozenAxes& axes, std::string_view text) {
    static constexpr std::array<std::string_view, 6> NAMES{"x", "y", "z", "rotationX", "rotationY", "rotationZ"};
    axes = {};
    if (text == "none") return true;
    for (const auto& name : Split(text, ',')) {
        const auto index = int(std::ranges::find(NAMES, name) - NAMES.begin());
        if (index == int(NAMES.size())) return false;
        (index < 3 ? axes.position : axes.rotation)[index % 3] = true;
    }
    return true;
}

void RigidBody::OnEnabled() {
    _shownPose = _askedPose = _pose;
    FollowObject();
    _lastPose = _pose;
    _footing = {};
    _physics->_simulation->Add(*this);
    RegroupColliders();
}

void RigidBody::OnDisabled() {
    for (Collider* collider : std::vector(_colliders)) {
        collider->JoinBody(nullptr);
        collider->_lineage.clear();
        collider->NoteChange();
    }
    if (_physics) _physics->_simulation->Remove(*this);
}

void RigidBody::RegroupColliders() {
    for (Collider* collider : Owner().GetAllBelow<Collider>()) {
        collider->_lineage.clear();
        collider->NoteChange();
    }
}

const glm::vec3& RigidBody::Position() {
    FollowObject();
    return _pose.position;
}

const glm::quat& RigidBody::Rotation() {
    FollowObject();
    return _pose.rotation;
}

void RigidBody::SetPosition(const glm::vec3& position) {
    if (!CheckFinite(IsFinite(position), "a place")) return;
    FollowObject();
    _pose.position = _lastPose.position = position;
    _footing = {};
    Show({position, _askedPose.rotation});
}

void RigidBody::MoveRotation(const glm::quat& rotation) {
    if (!CheckFinite(IsFinite(rotation), "a rotation")) return;
    FollowObject();
    _pose.rotation = _lastPose.rotation = glm::normalize(rotation);
    Show({_askedPose.position, _pose.rotation});
}

void RigidBody::SetVelocity(const glm::vec3& velocity) {
    if (CheckFinite(IsFinite(velocity), "a velocity") && !_isKinematic) _velocity = velocity;
}

void RigidBody::SetAngularVelocity(const glm::vec3& velocity) {
    if (CheckFinite(IsFinite(velocity), "a velocity") && !_isKinematic) _angularVelocity = velocity;
}

void RigidBody::AddAcceleration(const glm::vec3& acceleration) {
    if (CheckFinite(IsFinite(acceleration), "an acceleration") && !_isKinematic) _acceleration += acceleration;
}

void RigidBody::SetCenterOfMass(const glm::vec3& center) {
    if (CheckFinite(IsFinite(center), "a place")) _centerOfMass = center;
}

void RigidBody::SetKinematic(bool isKinematic) {
    if (std::exchange(_isKinematic, isKinematic) == isKinematic) return;
    _velocity = _angularVelocity = _acceleration = {};
    _footing = {};
    FollowObject();
    _pose = _lastPose = _askedPose;
}

/// Moves the body if other code has changed the position or the rotation of its object.
void RigidBody::FollowObject() {
    const Pose object = ObjectPose();
    if (object == _shownPose) return;
    if (!CheckFinite(IsFinite(object.position) && IsFinite(object.rotation), "a place")) {
        Owner().SetWorldRotation(_askedPose.rotation);
        Owner().SetWorldPosition(_askedPose.position);
        return;
    }
    if (object.position != _shownPose.position) {
        _pose.position = _askedPose.position = object.position;
        if (!_isKinematic) _lastPose.position = object.position;
        _footing = {};
    }
    if (object.rotation != _shownPose.rotation)
        _pose.rotation = _lastPose.rotation = _askedPose.rotation = object.rotation;
    _shownPose = object;
}

void RigidBody::Show(const Pose& pose) {
    if (pose == _askedPose) return;
    if (pose.position != _askedPose.position) Owner().SetWorldPosition(pose.position);
    if (pose.rotation != _askedPose.rotation) Owner().SetWorldRotation(pose.rotation);
    _askedPose = pose;
    _shownPose = ObjectPose();
}

void RigidBody::ShowBetweenSteps(float share, float seconds) {
    FollowObject();
    float& height = _footing.heightToEase;
    height = Clamp(height * std::exp(-seconds / EASING_SECONDS), -Walking::STEP_HEIGHT, Walking::STEP_HEIGHT);
    if (std::abs(height) < 1e-3f) height = 0;
    const bool turns = _lastPose.rotation != _pose.rotation;
    Show({Lerp(_lastPose.position, _pose.position, share) + glm::vec3(0, height, 0),
          turns ? Slerp(_lastPose.rotation, _pose.rotation, share) : _pose.rotation});
}

/// Puts the colliders where the simulation has the body, and applies the forces.
void RigidBody::BeginStep(float seconds) {
    FollowObject();
    const Pose before = std::exchange(_lastPose, _pose);
    if (_isKinematic) {
        _velocity = (_pose.position - before.position) / seconds;
        return;
    }
    Show(_pose);
    _footing.isGrounded = _footing.isGrounded && isWalking;
    _velocity += (std::exchange(_acceleration, {}) + (useGravity ? Physics::GRAVITY : glm::vec3(0))) * seconds;
    _velocity = ClampLength(Without(_velocity, frozen.position) * Clamp01(1 - drag * seconds), FASTEST);
    if (IsGrounded()) _velocity.y = 0;
    const glm::vec3 spin = Without(Without(_angularVelocity, frozen.rotation), {isWalking, false, isWalking});
    _angularVelocity = ClampLength(spin * Clamp01(1 - angularDrag * seconds), FASTEST_SPIN);
}

/// Takes the centre of mass, the inertia for a mass of 1 and the thickness from the box around the solid colliders.
void RigidBody::Weigh() {
    const glm::quat toBody = glm::inverse(_pose.rotation);
    Extent box;
    bool isRound = true;
    for (const Collider* collider : _colliders) {
        for (const Collider::Piece& piece : collider->Pieces()) {
            if (collider->IsTrigger() || !piece.leaf) continue;
            const RoundedHull hull = piece.Hull();
            for (const glm::vec3& point : hull.points) {
                const glm::vec3 local = toBody * (point - _pose.position);
                box.Include(Extent{local - hull.radius, local + hull.radius});
            }
            isRound = isRound && piece.IsRound();
        }
    }
    if (box.IsEmpty()) box = {glm::vec3(-.5f), glm::vec3(.5f)};
    const glm::vec3 size = glm::max(box.Size(), .01f), square = size * size;
    _massCenter = _centerOfMass.value_or(box.Center());
    _inertia = (square.x + square.y + square.z - square) / (isRound ? 20.f : 12.f);
    _thickness = std::min({size.x, size.y, size.z}) / 2;
}

void RigidBody::Advance(float seconds) {
    if (glm::length(_velocity) > SLOWEST) _pose.position += _velocity * seconds;
    const float spin = glm::length(_angularVelocity);
    if (spin <= SLOWEST) return;
    const glm::vec3 center = WorldCenterOfMass();
    _pose.rotation = glm::normalize(glm::angleAxis(spin * seconds, _angularVelocity / spin) * _pose.rotation);
    _pose.position += center - WorldCenterOfMass();
}

}  // namespace engine
