#pragma once
#include "engine/Engine.h"

namespace engine {

class Collider;
class Physics;

/// The world's axes along or around which a body cannot move.
struct FrozenAxes {
    glm::bvec3 position{false}, rotation{false};
};
/// In scene texts: any of x, y, z, rotationX, rotationY and rotationZ, or `none`.
bool ReadText(FrozenAxes& axes, std::string_view text);

/// Lets the physics move its object, with the colliders at and below it. Setting the object's place moves the body
/// there at once. Values that are not finite are logged once and ignored.
class RigidBody final : public Component {
public:
    /// Where the simulation has it. The object shows a pose between the last two steps.
    const glm::vec3& Position();
    void SetPosition(const glm::vec3& position);
    const glm::quat& Rotation();
    void MoveRotation(const glm::quat& rotation);

    /// The velocity of a kinematic body is measured, and cannot be set.
    const glm::vec3& Velocity() const { return _velocity; }
    void SetVelocity(const glm::vec3& velocity);
    /// In radians a second, around the world's axes.
    const glm::vec3& AngularVelocity() const { return _angularVelocity; }
    void SetAngularVelocity(const glm::vec3& velocity);
    /// Accelerates it during the next step, whatever its mass.
    void AddAcceleration(const glm::vec3& acceleration);
    /// In its object's space. Until it is set, it is the middle of the solid colliders.
    void SetCenterOfMass(const glm::vec3& center);

    /// A kinematic body is moved only by its object. Changing this stops the body.
    bool IsKinematic() const { return _isKinematic; }
    void SetKinematic(bool isKinematic);
    /// Whether a walking body stands on ground that it can walk on.
    bool IsGrounded() const { return _footing.isGrounded; }

    float mass = 1;
    float drag = 0, angularDrag = .05f;  // the share of its speed that it loses in a second
    float friction = .6f, bounce = 0;
    float contactLoss = 0;  // the share of its sliding and spin that each step with a contact takes
    FrozenAxes frozen;
    bool useGravity = true;
    bool isContinuous = false;  // it passes no wall, however fast it is
    /// A soldier's body: upright, frictionless, with its feet at its object. It follows the ground; see Walking.
    bool isWalking = false;
    /// Whether, being kinematic, it nudges a walking body out of itself. Otherwise it only stops that.
    bool isNudging = true;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Collider;
    friend class Simulation;
    friend class Solver;
    friend class Walking;
    struct Pose {
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
        bool operator==(const Pose&) const = default;
    };
    /// What a walking body remembers from one step to the next.
    struct Footing {
        bool isGrounded = false;
        glm::vec3 nudge{0};  // the velocity that kinematic bodies have added in this step
        float heightToEase = 0;
    };

    Pose ObjectPose() const { return {Owner().WorldPosition(), Owner().WorldRotation()}; }
    void FollowObject();
    void Show(const Pose& pose);
    void ShowBetweenSteps(float share, float seconds);
    void BeginStep(float seconds);
    void Advance(float seconds);
    glm::vec3 WorldCenterOfMass() const { return _pose.position + _pose.rotation * _massCenter; }
    void Weigh();
    void RegroupColliders();

    Inject<Physics> _physics;
    bool _isKinematic = false;
    glm::vec3 _velocity{0}, _angularVelocity{0}, _acceleration{0};
    std::optional<glm::vec3> _centerOfMass;

    std::vector<Collider*> _colliders;  // each leaves when it is switched off
    Pose _pose, _lastPose;              // after this step and the one before
    Pose _shownPose, _askedPose;        // what its object had after the last Show, and what that was given
    glm::vec3 _massCenter{0}, _inertia{1};
    float _thickness = 0;  // the radius of a sphere that fits into it
    Footing _footing;
    std::size_t _solverIndex = 0;
};

}  // namespace engine
