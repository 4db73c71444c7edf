#pragma once
#include "engine/physics/simulation/ColliderTree.h"
#include "engine/physics/simulation/Contacts.h"
#include "engine/physics/simulation/LayerTable.h"
#include "engine/physics/simulation/Solver.h"
#include "engine/physics/simulation/Walking.h"

namespace engine {

/// Steps the bodies: finds their contacts, solves them, moves the bodies, and reports the contacts.
class Simulation {
public:
    explicit Simulation(const Json& layerTable) : table(layerTable) {}

    void Add(RigidBody& body) { _bodies.push_back(&body); }
    void Remove(RigidBody& body) { std::erase(_bodies, &body); }
    void Remove(Collider& collider);
    void Step();
    /// Puts the objects of simulated bodies where they are at the time of this frame.
    void ShowPoses();

    ColliderTree colliders;
    const LayerTable table;

private:
    void FindContacts(RigidBody& body, const Collider::Piece& piece);
    void Move(RigidBody& body);
    void StopAtWalls(RigidBody& body, const glm::vec3& from);
    void FindOverlaps(const Collider::Piece& piece);

    std::vector<RigidBody*> _bodies;
    Contacts _contacts;
    Solver _solver;
    Walking _walking{colliders, table};
    std::vector<std::tuple<const Collider::Piece*, const Collider::Piece*, Separation>> _found;
};

}  // namespace engine
