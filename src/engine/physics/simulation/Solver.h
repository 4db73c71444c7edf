#pragma once
#include <BulletCollision/NarrowPhaseCollision/btPersistentManifold.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <deque>

#include "engine/physics/Collider.h"

namespace engine {

class Contacts;

/// Changes the velocities of simulated bodies so that they respect their contacts, with Bullet's impulse solver.
class Solver {
public:
    Solver();

    /// Adds a contact of a simulated body's piece for this step. The other piece may belong to any collider.
    void Add(const Collider::Piece& own, const Collider::Piece& other, const Separation& gap);
    /// Ends the step, and notes which pairs really touch.
    void Solve(Contacts& contacts);

private:
    /// A piece is known by its collider's serial number and its place there.
    using PieceId = std::pair<std::uint64_t, const void*>;
    struct Pair {
        PieceId ownId, otherId;
        glm::vec3 otherCorner;  // shows whether an obstacle has moved
        Collider *own, *other;
        Separation gap;
        glm::vec3 relativeVelocity;
        btPersistentManifold manifold;
    };

    btRigidBody& TwinOf(RigidBody& body);
    void RecallPoints(Pair& pair) const;
    static void AddEnds(Pair& pair, const RoundedHull& capsule, const RoundedHull& other);
    static void AddPoint(Pair& pair, const Separation& gap);
    static void TakeResult(RigidBody& body, const btRigidBody& twin);
    static bool Touches(const Pair& pair);
    static void Slow(RigidBody& body, const glm::vec3& normal);

    btSequentialImpulseConstraintSolver _solver;
    btContactSolverInfo _settings;
    btCollisionObject _obstacle;  // stands for all that the solver cannot move
    std::deque<btRigidBody> _twins;
    std::vector<RigidBody*> _bodies, _slowed;
    std::vector<btCollisionObject*> _twinsInUse;
    std::vector<Pair> _pairs, _lastPairs;
    std::vector<btPersistentManifold*> _manifolds;
};

}  // namespace engine
