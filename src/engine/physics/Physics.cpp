/*
 * Answers rays, sweeps and overlaps against the colliders, and passes the frame loop's simulate
 * and move events on to the simulation. Raycast and Linecast end up in SphereCast, and both
 * overlap queries in Overlapping. Queries reject numbers that are not finite, bring the collider
 * tree up to date and then filter by layer and trigger, so they also see changes made since the
 * last step.
 */
#include "engine/physics/Physics.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/physics/simulation/Finite.h"
#include "engine/physics/simulation/Simulation.h"

namespace engine {

namespace {
bool IsSeen(const Collider& collider, LayerMask layers, Triggers triggers) {
    return layers.Has(collider.Layer()) && (triggers == Triggers::Count || !collider.IsTrigger());
}

std::vector<Ref<Collider>> Overlapping(ColliderTree& tree, const RoundedHull& shape, LayerMask layers,
                                       Triggers triggers) {
    // A collider may have several pieces near the shape; the serial as key lists it once, and puts
    // the result in order of creation rather than of the tree.
    std::map<std::uint64_t, Collider*> found;
    tree.Update();
    tree.ForEachNear(shape.Bounds(), [&](const Collider::Piece& piece) {
        Collider& collider = *piece.collider;
        // The exact test comes last, as it costs the most, and is skipped for colliders already
        // found.
        if (IsSeen(collider, layers, triggers) && !found.contains(collider.Serial()) && Overlap(shape, piece.Hull()))
            found.emplace(collider.Serial(), &collider);
    });
    const auto colliders = found | std::views::values;
    return {colliders.begin(), colliders.end()};
}
}  // namespace

Physics::Physics()
    : _simulation(std::make_unique<Simulation>(Resources::Current().ReadJson("project.json")["collisions"])) {}

// Defined here, where Simulation is a complete type, as its unique_ptr needs to delete it.
Physics::~Physics() = default;

void Physics::Initialize() {
    FrameLoop::Current().onSimulate.Add(On<&Physics::Step>(this));
    FrameLoop::Current().onMove.Add(On<&Physics::ShowPoses>(this));
}

void Physics::Step() { _simulation->Step(); }

void Physics::ShowPoses() { _simulation->ShowPoses(); }

std::optional<RaycastHit> Physics::Raycast(const glm::vec3& origin, const glm::vec3& direction, float distance,
                                           LayerMask layers, Triggers triggers) {
    return SphereCast(origin, 0, direction, distance, layers, triggers);
}

std::optional<RaycastHit> Physics::Linecast(const glm::vec3& from, const glm::vec3& to, LayerMask layers,
                                            Triggers triggers) {
    // The direction may have any length, since SphereCast normalizes it: from (0,0,0) to (0,3,4)
    // the reach is 5. Equal ends give no direction and so no hit.
    return Raycast(from, to - from, glm::distance(from, to), layers, triggers);
}

std::optional<RaycastHit> Physics::SphereCast(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                              float distance, LayerMask layers, Triggers triggers) {
    // The distance may be infinite, for a ray without end, but not NaN.
    if (!CheckFinite(IsFinite(origin) && IsFinite(direction) && std::isfinite(radius) && !std::isnan(distance),
                     "a ray"))
        return {};
    const Sweep sweep{origin, Normalized(direction), distance, std::max(0.f, radius)};
    if (sweep.direction == glm::vec3(0)) return {};
    _simulation->colliders.Update();
    const auto hit = _simulation->colliders.Cast(
        sweep, [&](const Collider::Piece& piece) { return IsSeen(*piece.collider, layers, triggers); });
    if (!hit) return {};
    return RaycastHit{hit->point, hit->normal, hit->distance, hit->piece->collider};
}

std::vector<Ref<Collider>> Physics::OverlapSphere(const glm::vec3& center, float radius, LayerMask layers,
                                                  Triggers triggers) {
    if (!CheckFinite(IsFinite(center) && std::isfinite(radius), "an overlap")) return {};
    return Overlapping(_simulation->colliders, {{&center, 1}, std::max(0.f, radius)}, layers, triggers);
}

std::vector<Ref<Collider>> Physics::OverlapBox(const glm::vec3& center, const glm::vec3& halfSize,
                                               const glm::quat& rotation, LayerMask layers, Triggers triggers) {
    if (!CheckFinite(IsFinite(center) && IsFinite(halfSize) && IsFinite(rotation), "an overlap")) return {};
    Convex box;
    // SetBox transforms a cube of edge 1, so the half size is doubled: a half size of 2 spans -2
    // to 2.
    box.SetBox(glm::scale(glm::translate(glm::mat4(1), center) * glm::mat4_cast(rotation), halfSize * 2.f));
    return Overlapping(_simulation->colliders, box.Hull(), layers, triggers);
}

std::vector<glm::vec3> Physics::FixedTriangles(LayerMask layers) {
    std::vector<glm::vec3> corners;
    // Must come before the walk: IsFixed asks for the body, which would update the tree in the
    // middle of it if a change were still pending.
    _simulation->colliders.Update();
    // Infinite bounds make the walk visit the whole tree.
    _simulation->colliders.ForEachNear({glm::vec3(-INFINITY), glm::vec3(INFINITY)}, [&](const Collider::Piece& piece) {
        const Collider& collider = *piece.collider;
        // Scenery on a layer that blocks nothing is left out, as are triggers and colliders that
        // move.
        if (collider.IsFixed() && layers.Has(collider.Layer()) && _simulation->table.BlocksAnything(collider.Layer()))
            piece.AddTrianglesTo(corners);
    });
    return corners;
}

}  // namespace engine
