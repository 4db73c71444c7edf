#pragma once
#include "engine/physics/simulation/ColliderTree.h"

namespace engine {

class LayerTable;

/// The rules of a walking body. The solver sees its capsule only from the height of a step upwards; below that, a ray
/// under its middle finds the ground and sets its height.
class Walking {
public:
    static constexpr float STEP_HEIGHT = .3f;
    static constexpr float STEEPEST_DEGREES = 40;

    Walking(const ColliderTree& colliders, const LayerTable& table) : _colliders(colliders), _table(table) {}

    /// The piece as the solver sees it. The ends of a raised capsule are kept in `ends`.
    static RoundedHull Raised(const Convex& piece, const RigidBody& body, std::array<glm::vec3, 2>& ends);
    /// Stops the body at a kinematic one, and nudges it out. As a contact of the solver, that could press it through a
    /// wall. Returns whether they touch.
    static bool YieldTo(RigidBody& body, const RigidBody& other, const Separation& gap, float seconds);
    /// After the body has moved.
    void FollowGround(RigidBody& body) const;

private:
    using Ground = std::optional<ColliderTree::Hit>;
    Ground Probe(const RigidBody& body, const glm::vec3& place) const;
    Ground GroundUnder(const RigidBody& body) const;
    static void TakeBackUphill(RigidBody& body, const glm::vec3& normal);
    static void StandOn(RigidBody& body, const Convex::Hit& ground);

    const ColliderTree& _colliders;
    const LayerTable& _table;
};

}  // namespace engine
