/*
 * Measures, overlaps and sweeps convex pieces made of points, a radius and, unless round, flat
 * faces. SeparationOf and Overlap first compare the bare hulls, by simple geometry or Bullet's
 * GJK, and account for the radii afterwards; only hulls that intersect need the costlier depth
 * search. Cast sends thin rays at flat pieces straight to the faces and moves everything else
 * forward by repeated calls of SeparationOf. AddFace sets the order of corners and the normals on
 * which ray tests and triangles rely.
 */
#include "engine/physics/Convex.h"

#include <BulletCollision/CollisionShapes/btConvexInternalShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Math.h"
#include "engine/physics/simulation/BulletMath.h"

namespace engine {

namespace {
constexpr float TOLERANCE = 1e-4f;
// A sweep that has not settled after so many steps counts as a miss.
constexpr int MOST_ADVANCES = 32;
constexpr std::size_t BOX_CORNERS = 8;

/// The hull of some points as Bullet's distance algorithms read it, counted from a nearby origin for precision.
class HullShape final : public btConvexInternalShape {
public:
    // Keeps only a view of the points, so they must outlive the shape.
    HullShape(std::span<const glm::vec3> points, const glm::vec3& origin) : _points(points), _origin(origin) {
        // Bullet's support functions switch on this type, and call the override below for one that
        // they have no case for.
        m_shapeType = CUSTOM_CONVEX_SHAPE_TYPE;
        // The radii are taken off in SeparationOf; a margin here would count as a second one.
        m_collisionMargin = 0;
    }
    btVector3 localGetSupportingVertexWithoutMargin(const btVector3& towards) const override {
        const glm::vec3 direction = FromBullet(towards);
        glm::vec3 farthest = _points[0] - _origin;
        float mostReach = glm::dot(farthest, direction);
        for (const glm::vec3& each : _points.subspan(1)) {
            const glm::vec3 point = each - _origin;
            const float reach = glm::dot(point, direction);
            // Only the order of the reaches matters, so the direction need not have length 1.
            if (reach <= mostReach) continue;
            farthest = point;
            mostReach = reach;
        }
        return ToBullet(farthest);
    }
    void batchedUnitVectorGetSupportingVertexWithoutMargin(const btVector3* towards, btVector3* found,
                                                           int count) const override {
        for (int i = 0; i < count; ++i) found[i] = localGetSupportingVertexWithoutMargin(towards[i]);
    }
    void calculateLocalInertia(btScalar, btVector3& inertia) const override { inertia.setZero(); }
    const char* getName() const override { return "Hull"; }

private:
    std::span<const glm::vec3> _points;
    glm::vec3 _origin;
};

Separation BetweenPoints(const glm::vec3& first, const glm::vec3& second) {
    const float distance = glm::distance(first, second);
    // Points that coincide have no direction between them, so up stands in and nothing is divided
    // by zero.
    return {distance, distance > 0 ? (first - second) / distance : glm::vec3(0, 1, 0), second};
}

glm::vec3 NearestOnSegment(const glm::vec3& point, const glm::vec3& from, const glm::vec3& to) {
    const float square = glm::dot(to - from, to - from);
    // From (0,0,0) to (0,2,0), the point (1,1,0) gives 2 / 4 = .5, the middle. Equal ends would
    // divide by zero, and GapBetween does pass them for a single point.
    return square > 0 ? Lerp(from, to, glm::dot(point - from, to - from) / square) : from;
}

/// Between two hulls without their radii; none if they intersect.
std::optional<Separation> GapBetween(std::span<const glm::vec3> first, std::span<const glm::vec3> second) {
    const glm::vec3& origin = first[0];
    // A sphere against a sphere or capsule needs no Bullet. This path always gives a gap, if need
    // be of 0.
    if (first.size() == 1 && second.size() <= 2)
        return BetweenPoints(origin, NearestOnSegment(origin, second.front(), second.back()));
    const HullShape one(first, origin), other(second, origin);
    const btTransform& same = btTransform::getIdentity();
    btGjkEpaSolver2::sResults result;
    if (!btGjkEpaSolver2::Distance(&one, same, &other, same, ToBullet(origin - second[0]), result)) return {};
    // So small a gap counts as an intersection, which sends SeparationOf on to DepthBetween.
    if (result.distance <= TOLERANCE) return {};
    // The witness is counted from the origin that HullShape subtracted, so it is added back.
    return Separation{result.distance, FromBullet(result.normal), FromBullet(result.witnesses[1]) + origin};
}

/// The shortest way out for two hulls that intersect.
Separation DepthBetween(std::span<const glm::vec3> first, std::span<const glm::vec3> second) {
    const glm::vec3& origin = first[0];
    const HullShape one(first, origin), other(second, origin);
    const btTransform& same = btTransform::getIdentity();
    btGjkEpaSolver2::sResults result;
    // When Bullet finds no depth, the hulls count as just touching, with the normal up.
    if (!btGjkEpaSolver2::Penetration(&one, same, &other, same, {0, 1, 0}, result, false))
        return {0, {0, 1, 0}, origin};
    // Bullet gives the depth as a negative distance, as Separation wants it.
    return {result.distance, FromBullet(result.normal), FromBullet(result.witnesses[1]) + origin};
}
}  // namespace

Extent RoundedHull::Bounds() const {
    Extent extent;
    for (const glm::vec3& point : points) extent = {glm::min(extent.min, point), glm::max(extent.max, point)};
    return {extent.min - radius, extent.max + radius};
}

Separation SeparationOf(const RoundedHull& first, const RoundedHull& second) {
    const std::optional<Separation> gap = GapBetween(first.points, second.points);
    const Separation cores = gap ? *gap : DepthBetween(first.points, second.points);
    // Cores 3 apart with radii 1 and .5 leave 1.5. The point moves .5 from the second core to its
    // surface.
    return {cores.distance - first.radius - second.radius, cores.normal, cores.point + cores.normal * second.radius};
}

bool Overlap(const RoundedHull& first, const RoundedHull& second) {
    const std::optional<Separation> gap = GapBetween(first.points, second.points);
    // Touching counts as overlapping. Without a gap the cores themselves meet, and the depth need
    // not be known.
    return !gap || gap->distance <= first.radius + second.radius;
}

void Convex::Clear() {
    _points.clear();
    _faces.clear();
    _hullSize = 0;
    _radius = 0;
}

void Convex::SetCapsule(const glm::vec3& from, const glm::vec3& to, float radius) {
    Clear();
    _points.push_back(from);
    // Equal ends leave one point, a sphere, which GapBetween can often solve directly.
    if (to != from) _points.push_back(to);
    _hullSize = _points.size();
    _radius = radius;
}

void Convex::SetBox(const glm::mat4& toWorld) {
    Clear();
    for (int axis = 0; axis < 3; ++axis) {
        for (float side : {-.5f, .5f}) {
            glm::vec3 out(0), u(0), v(0);
            out[axis] = side;
            // The sign of u reverses the round on the opposite face, so both normals point
            // outwards. On x with side .5 the corners start (.5,-.5,-.5), (.5,.5,-.5), (.5,.5,.5),
            // whose cross product points along +x.
            u[(axis + 1) % 3] = side;
            v[(axis + 2) % 3] = .5f;
            AddFace(std::array{out - u - v, out + u - v, out + u + v, out - u + v}, toWorld);
        }
    }
    // AddFace has counted all 24 corners; searching 8 is enough, as
    _hullSize = BOX_CORNERS;  // the first two faces lie opposite each other, and have them all
}

void Convex::AddFace(std::span<const glm::vec3> corners, const glm::mat4& toWorld) {
    const std::size_t first = _points.size();
    for (const glm::vec3& corner : corners) _points.emplace_back(toWorld * glm::vec4(corner, 1));
    _hullSize = _points.size();
    const std::span<glm::vec3> added = std::span(_points).subspan(first);
    // A mirroring matrix turns the round of the corners over, and the normal would point inwards.
    if (glm::determinant(glm::mat3(toWorld)) < 0) std::ranges::reverse(added);
    glm::vec3 area(0);
    for (std::size_t i = 2; i < added.size(); ++i) area += glm::cross(added[i - 1] - added[0], added[i] - added[0]);
    const float size = glm::length(area);
    // A face without area gets a zero normal, by which rays and AddTrianglesTo pass it over.
    _faces.push_back({first, added.size(), size > 0 ? area / size : glm::vec3(0)});
}

/// Advances the sphere as far as it can safely go, again and again. The distance to a convex shape is a convex function
/// of the way, so this converges as fast as Newton's method and never overshoots.
std::optional<Convex::Hit> Convex::Cast(const Sweep& sweep) const {
    if (sweep.radius <= 0 && !IsRound()) return CastRayAtFaces(sweep);
    float way = 0;
    for (int advance = 0; advance < MOST_ADVANCES; ++advance) {
        const glm::vec3 center = sweep.origin + sweep.direction * way;
        const Separation gap = SeparationOf({{&center, 1}, sweep.radius}, Hull());
        if (advance == 0 && gap.distance <= 0) return {};
        const float approach = -glm::dot(gap.normal, sweep.direction);
        // At the start, a sphere within the tolerance hits only if it moves closer; one that
        // slides along or leaves goes on to the next test.
        if (gap.distance <= TOLERANCE && (advance > 0 || approach > 0)) return Hit{way, gap.point, gap.normal};
        // The distance is convex along the way, so once it stops shrinking it never shrinks again.
        if (approach <= 0) return {};
        // A gap of 2 closed at half speed, approach .5, allows a step of 4 before the plane facing
        // the sphere can be reached.
        way += gap.distance / approach;
        if (way > sweep.length) return {};
    }
    return {};
}

/// Only the fronts of faces count, so a ray from inside meets none.
std::optional<Convex::Hit> Convex::CastRayAtFaces(const Sweep& ray) const {
    std::optional<Hit> nearest;
    for (const Face& face : _faces) {
        const float approach = -glm::dot(face.normal, ray.direction);
        if (approach <= 0) continue;
        const float distance = glm::dot(ray.origin - _points[face.first], face.normal) / approach;
        // Each hit shortens the reach for the faces that follow, so the nearest remains.
        if (distance < 0 || distance > (nearest ? nearest->distance : ray.length)) continue;
        const glm::vec3 point = ray.origin + ray.direction * distance;
        if (Holds(face, point)) nearest = Hit{distance, point, face.normal};
    }
    return nearest;
}

/// Each edge reaches a hair further out, so that no ray slips between two faces.
bool Convex::Holds(const Face& face, const glm::vec3& point) const {
    const std::span<const glm::vec3> corners = CornersOf(face);
    for (glm::vec3 last = corners.back(); const glm::vec3& corner : corners) {
        const glm::vec3 edge = corner - last;
        const float inside = glm::dot(glm::cross(edge, point - last), face.normal);
        // The value is the distance from the edge times the edge's length; comparing squares saves
        // the root. For an edge of 2, a point .00005 outside gives 1e-8 against 4e-8 and still
        // counts.
        if (inside < 0 && inside * inside > TOLERANCE * TOLERANCE * glm::dot(edge, edge)) return false;
        last = corner;
    }
    return true;
}

void Convex::AddTrianglesTo(std::vector<glm::vec3>& corners) const {
    if (IsRound()) {
        const Extent bounds = Hull().Bounds();
        Convex box;
        box.SetBox(glm::scale(glm::translate(glm::mat4(1), bounds.Center()), bounds.Size()));
        return box.AddTrianglesTo(corners);
    }
    for (const Face& face : _faces) {
        if (face.normal == glm::vec3(0)) continue;
        const std::span<const glm::vec3> rim = CornersOf(face);
        // A fan around the first corner: four corners give 0,1,2 and 0,2,3.
        for (std::size_t i = 2; i < rim.size(); ++i) corners.insert(corners.end(), {rim[0], rim[i - 1], rim[i]});
    }
}

}  // namespace engine
