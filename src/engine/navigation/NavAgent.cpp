/*
 * Keeps an object and its agent in the crowd in step with each other. BeforeStep joins the crowd,
 * or joins it anew if the object was moved, searches a pending path and hands over the steering.
 * AfterStep writes the agent's place back to the object, with the height taken from the ground,
 * and then looks for arrival and for being stuck. Both halves share _placed: an object found away
 * from it was moved by other code.
 */
#include "engine/navigation/NavAgent.h"

#include "engine/navigation/Crowd.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/simulation/Finite.h"

COMPONENT(engine::NavAgent, radius, speed, priority);

namespace engine {

namespace {

constexpr float ARRIVAL_DISTANCE = .4f;  // Detour only ever comes closer
constexpr float MOVED_DISTANCE = .01f;
constexpr float WATCH_SECONDS = .5f, LEAST_GAIN = .5f, PUSHING_SECONDS = 1;
constexpr float GROUND_SEARCH = .6f;  // above and below the mesh
constexpr float CLIMBING_SPEED = 5;   // eases the height over steps

bool IsUsable(const glm::vec3& place) { return CheckFinite(IsFinite(place), "a place for an agent"); }

}  // namespace

bool NavAgent::SetDestination(const glm::vec3& place) {
    if (!IsUsable(place) || !IsOnMesh()) return false;
    _destination = place;
    _isPathPending = true;
    return true;
}

void NavAgent::ResetPath() {
    _hasPath = _isPathPending = false;
    if (HasSlot()) SceneCrowd()->ClearGoal(Slot());
}

bool NavAgent::Warp(const glm::vec3& place) {
    if (!IsUsable(place)) return false;
    ResetPath();
    // Leaving makes IsOnMesh join anew even after a tiny move. The path must be reset first, or
    // FollowObject would take it up again from the new place.
    LeaveCrowd();
    Owner().SetWorldPosition(place);
    return IsOnMesh();
}

bool NavAgent::IsOnMesh() {
    if (Crowd* crowd = IsWorking() ? SceneCrowd() : nullptr) FollowObject(*crowd);
    return HasSlot();
}

std::span<const glm::vec3> NavAgent::Corners() {
    if (!HasPath()) return {};
    SceneCrowd()->FindCorners(Slot(), _corners);
    return _corners;
}

glm::vec3 NavAgent::Velocity() const { return HasSlot() ? SceneCrowd()->VelocityOf(Slot()) : glm::vec3(0); }

void NavAgent::OnDisabled() {
    ResetPath();
    ReleaseBody();
    CrowdMember::OnDisabled();
}

/// Joins the crowd where the object stands. If other code has moved the object, the path is searched again from there.
void NavAgent::FollowObject(Crowd& crowd) {
    const glm::vec3 place = Owner().WorldPosition();
    if (HasSlot() && glm::distance(place, _placed) < MOVED_DISTANCE) return;
    LeaveCrowd();
    TakeSlot(crowd.AddAgent(place));
    // The old path went with the old slot, so it becomes a pending search from the new place.
    // Without a slot it is dropped.
    _isPathPending = HasSlot() && (_hasPath || _isPathPending);
    _hasPath = false;
    _placed = place;
}

void NavAgent::HoldBody() {
    auto* body = _heldBody ? _heldBody.Get() : Owner().Get<RigidBody>();
    // A body that was kinematic before is not recorded, so ReleaseBody leaves it kinematic.
    if (!body || body->IsKinematic()) return;
    body->SetKinematic(true);
    _heldBody = body;
}

void NavAgent::ReleaseBody() {
    if (const auto body = std::exchange(_heldBody, nullptr)) body->SetKinematic(false);
}

void NavAgent::BeforeStep(Crowd& crowd, float) {
    FollowObject(crowd);
    if (!HasSlot()) return ReleaseBody();
    HoldBody();
    if (!IsUnderWay()) _progress = {};
    // The request is cleared even if the search fails, so a goal without a way is not searched
    // again in each frame.
    if (std::exchange(_isPathPending, false)) _hasPath = crowd.SetGoal(Slot(), _destination);
    crowd.Steer(Slot(), {radius, _isStopped ? 0 : speed, _pushingSeconds > 0});
}

void NavAgent::AfterStep(Crowd& crowd, float seconds) {
    if (!HasSlot()) return;
    const glm::vec3 onMesh = crowd.PlaceOf(Slot());
    const float height = MoveTowards(_placed.y, GroundHeight(onMesh), std::max(CLIMBING_SPEED, speed) * seconds);
    const glm::vec3 place{onMesh.x, height, onMesh.z};
    const glm::vec3 move = place - _placed;
    // _placed has to change together with the object, or the next FollowObject would take the
    // agent's own walking for a foreign move.
    if (!AreEqual(place, _placed)) Owner().SetWorldPosition(_placed = place);

    _pushingSeconds = std::max(0.f, _pushingSeconds - seconds);
    // Arrival is settled first, so that an agent that has just arrived is not judged as stuck.
    if (_hasPath && crowd.IsNearGoal(Slot(), ARRIVAL_DISTANCE)) ResetPath();
    if (IsUnderWay()) WatchProgress(crowd, move, seconds);
}

/// The mesh's own height is only roughly the ground's.
float NavAgent::GroundHeight(const glm::vec3& onMesh) {
    const auto hit = Physics::Current().Raycast(onMesh + glm::vec3(0, GROUND_SEARCH, 0), {0, -1, 0}, 2 * GROUND_SEARCH,
                                                GroundLayers(), Triggers::Ignore);
    // A miss, or a hit on something that is not fixed, keeps the last offset, so the height does
    // not jump back to the mesh's.
    if (hit && hit->collider->IsFixed()) _groundOffset = hit->point.y - onMesh.y;
    return onMesh.y + _groundOffset;
}

/// Agents can lock each other at a corner or in a door. One that is stuck ignores its neighbours for a moment, after
/// giving those with the right of way one chance to do so.
void NavAgent::WatchProgress(const Crowd& crowd, const glm::vec3& move, float seconds) {
    _progress.gain += glm::dot(move, crowd.HeadingOf(Slot()));
    _progress.seconds += seconds;
    if (_progress.seconds < WATCH_SECONDS) return;
    // Half of what full speed would gain is enough, but no more than 0.5 m is asked: speed 3.5
    // gives 0.875, cut to 0.5, and speed 1 gives 0.25.
    const bool isStuck = _progress.gain < std::min(LEAST_GAIN, speed * WATCH_SECONDS / 2);
    const bool givesWay = isStuck && !_progress.hasGivenWay && HasNeighbourWithRightOfWay(crowd);
    if (isStuck && !givesWay) _pushingSeconds = PUSHING_SECONDS;
    // Carrying the flag over grants one more watch of 0.5 s. If the agent is still stuck then, it
    // pushes, and the flag is cleared.
    _progress = {.hasGivenWay = givesWay};
}

bool NavAgent::HasNeighbourWithRightOfWay(const Crowd& crowd) const {
    return std::ranges::any_of(Working(), [&](const CrowdMember* member) {
        // Equal priorities give no right of way, so two such agents both push at once. A neighbour
        // that is not under way cannot resolve the jam and does not count.
        const auto* other = dynamic_cast<const NavAgent*>(member);
        return other && other->priority < priority && other->IsUnderWay() && crowd.AreNeighbours(Slot(), other->Slot());
    });
}

}  // namespace engine
