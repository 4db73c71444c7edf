#include "engine/physics/simulation/Walking.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/simulation/LayerTable.h"

namespace engine {

namespace {
constexpr float NUDGE_SPEED = 1;
constexpr float PROBE_HEIGHT = .6f;  // inside the capsule, so outside of every solid
constexpr float WIDEST_BEVEL = .1f;
constexpr float SLACK = .005f;
constexpr float SMALLEST_KERB = .03f;

glm::vec3 Level(const glm::vec3& vector) { return {vector.x, 0, vector.z}; }
bool IsSteep(const Convex::Hit& ground) {
    return ground.normal.y < std::cos(glm::radians(Walking::STEEPEST_DEGREES)) - 1e-4f;
}
}  // namespace

RoundedHull Walking::Raised(const Convex& piece, const RigidBody& body, std::array<glm::vec3, 2>& ends) {
    const RoundedHull hull = piece.Hull();
    if (!body.isWalking || !piece.IsRound()) return hull;
    ends = {hull.points.front(), hull.points.back()};
    for (glm::vec3& end : ends) end.y = std::max(end.y, body._pose.position.y + STEP_HEIGHT + hull.radius);
    return {ends, hull.radius};
}

bool Walking::YieldTo(RigidBody& body, const RigidBody& other, const Separation& gap, float seconds) {
    glm::vec3 away = Normalized(Level(gap.normal));
    if (away == glm::vec3(0)) away = {1, 0, 0};  // one stands exactly in the other
    const float speed = glm::dot(body._velocity, away);
    const float least = std::min(other.isNudging ? NUDGE_SPEED : 0, -gap.distance / seconds);
    if (speed >= least) return gap.distance <= SLACK;
    body._velocity += away * (least - speed);
    body._footing.nudge += away * std::max(0.f, least - std::max(0.f, speed));
    return true;
}

void Walking::FollowGround(RigidBody& body) const {
    glm::vec3& position = body._pose.position;
    const glm::vec3 nudge = std::exchange(body._footing.nudge, {}), nudged = Normalized(nudge);
    body._velocity -= nudged * Clamp(glm::dot(body._velocity, nudged), 0, glm::length(nudge));

    Ground ground = GroundUnder(body);
    if (ground && IsSteep(*ground)) {
        TakeBackUphill(body, ground->normal);
        ground = GroundUnder(body);
    }
    // Over a ramp's upper end he comes down on steep ground, which is higher than his feet and yet no obstacle.
    const auto climbs = [&] { return glm::dot(position - body._lastPose.position, Level(ground->normal)) < 0; };
    const float highest = ground && IsSteep(*ground) && climbs() ? 0 : STEP_HEIGHT;
    if (ground && body.IsGrounded() && ground->point.y > position.y + SLACK + highest) {
        position = body._lastPose.position;
        body._velocity = {};
        return;
    }
    body._footing.isGrounded = ground && !IsSteep(*ground);
    if (body.IsGrounded()) return StandOn(body, *ground);
    if (!ground || ground->point.y < position.y) return;
    position.y = ground->point.y;  // it slides down the steep ground
    body._velocity -= ground->normal * std::min(0.f, glm::dot(body._velocity, ground->normal));
}

/// A narrow bevel counts as the ground that it leads up to.
Walking::Ground Walking::GroundUnder(const RigidBody& body) const {
    Ground ground = Probe(body, body._pose.position);
    if (!ground || !IsSteep(*ground)) return ground;
    const Ground above = Probe(body, body._pose.position - Normalized(Level(ground->normal)) * WIDEST_BEVEL);
    return above && !IsSteep(*above) && above->point.y >= ground->point.y ? above : ground;
}

/// The ray covers the whole fall of this step. A character cannot stand on a round body, such as a head or a ball.
Walking::Ground Walking::Probe(const RigidBody& body, const glm::vec3& place) const {
    const float top = std::max(place.y, body._lastPose.position.y) + PROBE_HEIGHT;
    const Sweep ray{{place.x, top, place.z}, {0, -1, 0}, top - place.y + STEP_HEIGHT + SLACK};
    return _colliders.Cast(ray, [&](const Collider::Piece& piece) {
        auto isBlocked = [&](const Collider* own) { return _table.Block(*own, *piece.collider); };
        return !(piece.IsRound() && piece.collider->Body()) && std::ranges::any_of(body._colliders, isBlocked);
    });
}

void Walking::TakeBackUphill(RigidBody& body, const glm::vec3& normal) {
    const glm::vec3 uphill = -Normalized(Level(normal));
    body._pose.position -= uphill * std::max(0.f, glm::dot(body._pose.position - body._lastPose.position, uphill));
    body._velocity -= uphill * std::max(0.f, glm::dot(body._velocity, uphill));
}

/// What the ground's slope does not explain of the change in height is a kerb or a landing; the drawn height eases.
void Walking::StandOn(RigidBody& body, const Convex::Hit& ground) {
    const glm::vec3 moved = body._pose.position - body._lastPose.position;
    const float slopeRise = -glm::dot(Level(moved), ground.normal) / ground.normal.y;
    const float jump = ground.point.y - body._pose.position.y - slopeRise;
    if (std::abs(jump) >= SMALLEST_KERB) {
        body._footing.heightToEase -= jump;
        body._lastPose.position.y += jump;
    }
    if (std::abs(ground.point.y - body._pose.position.y) > 1e-5f) body._pose.position.y = ground.point.y;
    body._velocity.y = 0;
}

}  // namespace engine
