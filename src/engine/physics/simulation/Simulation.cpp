#include "engine/physics/simulation/Simulation.h"

#include "engine/physics/RigidBody.h"

namespace engine {

namespace {
using Piece = Collider::Piece;
constexpr auto STEP = float(Clock::PHYSICS_STEP);
constexpr float CONTACT_REACH = .02f;
constexpr float SWEPT_SHARE = .9f;  // of a body's thickness, so that the next step finds it touching

void ForEachPiece(const std::vector<Collider*>& colliders, const auto& visit) {
    for (const Collider* collider : colliders)
        for (const Piece& piece : collider->Pieces())
            if (piece.leaf) visit(piece);
}

/// A walking body sees a wall one step ahead, so that it stops there without sinking in.
float ReachOf(const RigidBody& body) {
    return CONTACT_REACH + (body.isWalking ? (glm::length(body.Velocity()) + 1) * STEP : 0);
}

/// What a body carries, such as a grenade in a soldier's hand, moves with it and would push it away for ever.
bool IsCarriedBy(const Collider& collider, const RigidBody& body) {
    for (const SceneObject* above = &collider.Owner(); above; above = above->Parent())
        if (above == &body.Owner()) return true;
    return false;
}

/// Of two simulated bodies only one finds their contact: a walking one, else that with the older collider.
bool Leads(const Collider& one, const Collider& other) {
    return std::pair(!one.Body()->isWalking, one.Serial()) < std::pair(!other.Body()->isWalking, other.Serial());
}
}  // namespace

void Simulation::Remove(Collider& collider) {
    colliders.Remove(collider);
    _contacts.Forget(collider);
}

void Simulation::Step() {
    if (_bodies.empty() && _contacts.IsEmpty()) return;
    for (RigidBody* body : _bodies) body->BeginStep(STEP);
    colliders.Update();
    auto simulated = _bodies | std::views::filter(std::not_fn(&RigidBody::IsKinematic));
    for (RigidBody* body : simulated) {
        body->Weigh();
        ForEachPiece(body->_colliders, [&](const Piece& piece) { FindContacts(*body, piece); });
    }
    for (const auto& [own, other, gap] : _found) _solver.Add(*own, *other, gap);  // now that all velocities are known
    _found.clear();
    _solver.Solve(_contacts);

    for (RigidBody* body : simulated) Move(*body);
    for (RigidBody* body : simulated) body->Show(body->_pose);
    colliders.Update();
    for (RigidBody* body : _bodies) ForEachPiece(body->_colliders, [&](const Piece& piece) { FindOverlaps(piece); });
    _contacts.Report();
}

void Simulation::FindContacts(RigidBody& body, const Piece& piece) {
    Collider& own = *piece.collider;
    if (own.IsTrigger()) return;
    std::array<glm::vec3, 2> ends, otherEnds;
    const RoundedHull hull = Walking::Raised(piece, body, ends);
    const float reach = ReachOf(body);
    colliders.ForEachNear(RoundedHull{hull.points, hull.radius + reach}.Bounds(), [&](const Piece& near) {
        Collider& other = *near.collider;
        if (!table.Block(own, other) || IsCarriedBy(other, body)) return;
        const RigidBody* otherBody = other.Body();
        const bool isSimulated = otherBody && !otherBody->IsKinematic();
        if (isSimulated && !Leads(own, other)) return;
        const Separation gap =
            SeparationOf(hull, isSimulated ? Walking::Raised(near, *otherBody, otherEnds) : near.Hull());
        if (gap.distance > reach) return;
        if (!body.isWalking || !otherBody || isSimulated) return void(_found.emplace_back(&piece, &near, gap));
        const glm::vec3 relativeVelocity = otherBody->Velocity() - body.Velocity();
        if (Walking::YieldTo(body, *otherBody, gap, STEP))
            _contacts.NoteTouch(own, other, gap.point, gap.normal, relativeVelocity);
    });
}

void Simulation::Move(RigidBody& body) {
    const glm::vec3 from = body.WorldCenterOfMass();
    body.Advance(STEP);
    if (body.isWalking) _walking.FollowGround(body);
    else if (body.isContinuous) StopAtWalls(body, from);
}

/// Sweeps the body's core along this step's way, and holds it where that first hits. The ray is for a wall that the
/// core touches already, which a sweep does not see.
void Simulation::StopAtWalls(RigidBody& body, const glm::vec3& from) {
    const float core = body._thickness * SWEPT_SHARE;
    auto blocks = [&](const Piece& piece) {
        return std::ranges::any_of(body._colliders, [&](Collider* own) { return table.Block(*own, *piece.collider); });
    };
    for (float radius : {core, 0.f}) {
        const glm::vec3 way = body.WorldCenterOfMass() - from;
        const float length = glm::length(way);
        if (length <= core / 2) return;
        if (const auto hit = colliders.Cast({from, way / length, length, radius}, blocks))
            body._pose.position += hit->point + hit->normal * core - body.WorldCenterOfMass();
    }
}

void Simulation::FindOverlaps(const Piece& piece) {
    Collider& own = *piece.collider;
    colliders.ForEachNear(piece.Hull().Bounds(), [&](const Piece& near) {
        Collider& other = *near.collider;
        if ((!own.IsTrigger() && !other.IsTrigger()) || !table.Meet(own, other)) return;
        if (other.Body() && other.Serial() < own.Serial()) return;  // that body finds the pair
        if (Overlap(piece.Hull(), near.Hull())) _contacts.NoteOverlap(own, other);
    });
}

void Simulation::ShowPoses() {
    if (_bodies.empty()) return;
    const Clock& clock = Time();
    const float share = Clamp01(float((clock.scaled - clock.physics) / Clock::PHYSICS_STEP));
    for (RigidBody* body : _bodies)
        if (!body->IsKinematic()) body->ShowBetweenSteps(share, float(clock.delta));
}

}  // namespace engine
