#include "engine/physics/simulation/Solver.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/simulation/BulletMath.h"
#include "engine/physics/simulation/Contacts.h"

namespace engine {

namespace {
constexpr float TOUCHING = .02f;

bool IsSimulated(const RigidBody* body) { return body && !body->IsKinematic(); }
glm::vec3 VelocityOf(const RigidBody* body) { return body ? body->Velocity() : glm::vec3(0); }
glm::vec3 Freedom(const glm::bvec3& frozen) { return glm::vec3(glm::not_(frozen)); }

float FrictionOf(const RigidBody* body) {
    if (!IsSimulated(body)) return 1;
    return body->isWalking ? 0 : body->friction;
}
}  // namespace

Solver::Solver() {
    _settings.m_timeStep = float(Clock::PHYSICS_STEP);
    _settings.m_numIterations = 30;  // a sharp corner needs that many; most steps end after a few
    _settings.m_leastSquaresResidualThreshold = 1e-8f;
    _settings.m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;
}

void Solver::Add(const Collider::Piece& own, const Collider::Piece& other, const Separation& gap) {
    RigidBody &body = *own.collider->Body(), *otherBody = other.collider->Body();
    btCollisionObject* partner = IsSimulated(otherBody) ? &TwinOf(*otherBody) : &_obstacle;
    Pair& pair = _pairs.emplace_back(Pair{.ownId{own.collider->Serial(), &own},
                                          .otherId{other.collider->Serial(), &other},
                                          .otherCorner = IsSimulated(otherBody) ? glm::vec3(0) : other.Hull().points[0],
                                          .own = own.collider,
                                          .other = other.collider,
                                          .gap = gap,
                                          .relativeVelocity = VelocityOf(otherBody) - body.Velocity(),
                                          .manifold{&TwinOf(body), partner, 0, TOUCHING, BT_LARGE_FLOAT}});
    if (!own.IsRound()) RecallPoints(pair);
    else if (!body.isWalking) AddEnds(pair, own.Hull(), other.Hull());
    AddPoint(pair, gap);
}

/// A lying capsule rests on both its ends.
void Solver::AddEnds(Pair& pair, const RoundedHull& capsule, const RoundedHull& other) {
    if (capsule.points.size() < 2) return;
    for (const glm::vec3& end : capsule.points) {
        const Separation gap = SeparationOf({{&end, 1}, capsule.radius}, other);
        if (gap.distance <= TOUCHING) AddPoint(pair, gap);
    }
}

/// A step finds one point of a contact. A box rests on several, so those of earlier steps stay while they hold.
void Solver::RecallPoints(Pair& pair) const {
    const auto last = std::ranges::find_if(_lastPairs, [&](const Pair& each) {
        return each.ownId == pair.ownId && each.otherId == pair.otherId && each.otherCorner == pair.otherCorner;
    });
    if (last == _lastPairs.end()) return;
    btPersistentManifold& manifold = pair.manifold;
    for (int i = 0; i < last->manifold.getNumContacts(); ++i)
        manifold.addManifoldPoint(last->manifold.getContactPoint(i));
    manifold.refreshContactPoints(manifold.getBody0()->getWorldTransform(), manifold.getBody1()->getWorldTransform());
}

void Solver::AddPoint(Pair& pair, const Separation& gap) {
    btPersistentManifold& manifold = pair.manifold;
    const btVector3 onOther = ToBullet(gap.point), normal = ToBullet(gap.normal);
    const btVector3 onOwn = onOther + normal * gap.distance;
    btManifoldPoint point(manifold.getBody0()->getWorldTransform().invXform(onOwn),
                          manifold.getBody1()->getWorldTransform().invXform(onOther), normal, gap.distance);
    point.m_positionWorldOnA = onOwn;
    point.m_positionWorldOnB = onOther;
    const RigidBody *body = pair.own->Body(), *otherBody = pair.other->Body();
    point.m_combinedFriction = FrictionOf(body) * FrictionOf(otherBody);
    point.m_combinedRestitution = std::max(body->bounce, otherBody ? otherBody->bounce : 0);
    if (const int known = manifold.getCacheEntry(point); known >= 0) manifold.replaceContactPoint(point, known);
    else manifold.addManifoldPoint(point, true);
}

/// The body as Bullet's solver reads it. Only bodies with a contact get one.
btRigidBody& Solver::TwinOf(RigidBody& body) {
    if (body._solverIndex < _bodies.size() && _bodies[body._solverIndex] == &body) return _twins[body._solverIndex];
    body._solverIndex = _bodies.size();
    _bodies.push_back(&body);
    if (_twins.size() < _bodies.size()) _twins.emplace_back(1.f, nullptr, nullptr).setFlags(0);
    btRigidBody& twin = _twins[body._solverIndex];
    _twinsInUse.push_back(&twin);

    const float mass = std::max(1e-3f, body.mass);
    glm::vec3 freedom = Freedom(body.frozen.position);
    if (body.IsGrounded()) freedom.y = 0;
    twin.setMassProps(mass, ToBullet(body.isWalking ? glm::vec3(0) : body._inertia * mass));
    twin.setLinearFactor(ToBullet(freedom));
    twin.setAngularFactor(ToBullet(Freedom(body.frozen.rotation)));
    twin.setCenterOfMassTransform(btTransform(ToBullet(body._pose.rotation), ToBullet(body.WorldCenterOfMass())));
    twin.setLinearVelocity(ToBullet(body._velocity));
    twin.setAngularVelocity(ToBullet(body._angularVelocity));
    return twin;
}

void Solver::Solve(Contacts& contacts) {
    for (Pair& pair : _pairs) _manifolds.push_back(&pair.manifold);
    if (!_pairs.empty())
        _solver.solveGroup(_twinsInUse.data(), int(_twinsInUse.size()), _manifolds.data(), int(_manifolds.size()),
                           nullptr, 0, _settings, nullptr, nullptr);
    for (RigidBody* body : _bodies) TakeResult(*body, _twins[body->_solverIndex]);
    for (const Pair& pair : _pairs) {
        if (!Touches(pair)) continue;
        contacts.NoteTouch(*pair.own, *pair.other, pair.gap.point, pair.gap.normal, pair.relativeVelocity);
        for (RigidBody* body : {pair.own->Body(), pair.other->Body()}) {
            if (!IsSimulated(body) || body->contactLoss <= 0 || std::ranges::count(_slowed, body) > 0) continue;
            _slowed.push_back(body);
            Slow(*body, pair.gap.normal);
        }
    }
    _lastPairs.swap(_pairs);
    _pairs.clear();
    _manifolds.clear();
    _bodies.clear();
    _slowed.clear();
    _twinsInUse.clear();
}

/// Besides the velocities, the solver moves a body out of what it has sunk deep into.
void Solver::TakeResult(RigidBody& body, const btRigidBody& twin) {
    const float highest = body.isWalking ? std::max(0.f, body._velocity.y) : INFINITY;  // no slope throws a walker up
    body._velocity = FromBullet(twin.getLinearVelocity());
    body._velocity.y = std::min(body._velocity.y, highest);
    body._angularVelocity = FromBullet(twin.getAngularVelocity());
    body._pose.position += FromBullet(twin.getCenterOfMassPosition()) - body.WorldCenterOfMass();
}

bool Solver::Touches(const Pair& pair) {
    for (int i = 0; i < pair.manifold.getNumContacts(); ++i)
        if (pair.manifold.getContactPoint(i).getAppliedImpulse() > 0) return true;
    return pair.gap.distance <= TOUCHING;
}

void Solver::Slow(RigidBody& body, const glm::vec3& normal) {
    const float loss = Clamp01(body.contactLoss);
    body._velocity -= ProjectOnPlane(body._velocity, normal) * loss;
    body._angularVelocity *= 1 - loss;
}

}  // namespace engine
