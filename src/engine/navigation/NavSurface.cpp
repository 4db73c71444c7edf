/*
 * Answers questions about places and paths on a baked mesh, after shutting off what cannot be
 * reached. The constructor floods the mesh from its starting polygons and leaves the others with
 * flags of 0, which Detour's filter passes over. For a path, Nearest puts the start on the mesh,
 * FindCorridor finds the polygons to cross and FindCorners draws the way tight through them. A
 * corridor only views the shared _corridor buffer, so it holds until the next search.
 */
#include "engine/navigation/NavSurface.h"

#include <numeric>
#include <utility>

#include "engine/core/Log.h"

namespace engine {

namespace {

constexpr unsigned short UNREACHABLE = 0, WALKABLE = 1, MEASURED = 2;
constexpr int SEARCH_NODES = 4096;
constexpr float PLACE_REACH = 3, GOAL_REACH = 15;
constexpr float FARTHEST_SEARCH = 1000;

// Sums cross products over x and z, so it measures the area seen from above. A square of 2 x 2 at
// the origin adds up to 8, halved to 4; the sign depends on the winding and is dropped.
float AreaOf(const dtMeshTile& tile, const dtPoly& polygon) {
    float doubled = 0;
    for (int i = 0; i < polygon.vertCount; ++i) {
        const float* from = &tile.verts[3 * std::size_t(polygon.verts[i])];
        const float* to = &tile.verts[3 * std::size_t(polygon.verts[(i + 1) % polygon.vertCount])];
        doubled += from[0] * to[2] - to[0] * from[2];
    }
    return std::abs(doubled) / 2;
}

}  // namespace

NavSurface::NavSurface(BakedMesh mesh, std::span<const glm::vec3> places) : _mesh(std::move(mesh)) {
    if (dtStatusFailed(_query.init(_mesh.get(), SEARCH_NODES))) throw std::bad_alloc();
    // This runs even if places are marked and its result is thrown away: it flags all polygons,
    // which the bake left at 0, and without that Nearest would find none of the places.
    std::vector<dtPolyRef> starts{InLargestPart()};
    if (!places.empty()) starts.clear();
    for (const glm::vec3& place : places) {
        if (const auto spot = Nearest(place, PLACE_REACH)) starts.push_back(spot->polygon);
        else LogWarning("NavMesh: nobody can stand at the marked place {}, {}, {}", place.x, place.y, place.z);
    }
    // The flags may be cleared only after the places have been looked up. If places are marked but
    // none is on the mesh, starts is empty and the whole mesh stays unreachable.
    for (dtPolyRef polygon : AllPolygons()) _mesh->setPolyFlags(polygon, UNREACHABLE);
    for (dtPolyRef start : starts) Flood(start, WALKABLE);
}

std::vector<dtPolyRef> NavSurface::AllPolygons() const {
    const dtMeshTile* tile = std::as_const(*_mesh).getTile(0);
    std::vector<dtPolyRef> polygons(std::size_t(tile->header->polyCount));
    // A reference holds the polygon's index in its lowest bits, so counting up from the tile's
    // base yields them all.
    std::iota(polygons.begin(), polygons.end(), _mesh->getPolyRefBase(tile));
    return polygons;
}

/// Gives the flags to all that is connected to the start, and returns the area that did not have them yet.
float NavSurface::Flood(dtPolyRef start, unsigned short flags) {
    float area = 0;
    for (std::vector open{start}; !open.empty();) {
        const dtPolyRef next = open.back();
        open.pop_back();
        const dtMeshTile* tile = nullptr;
        const dtPoly* polygon = nullptr;
        _mesh->getTileAndPolyByRefUnsafe(next, &tile, &polygon);
        // The flags double as the mark for visited polygons. One can be pushed by several
        // neighbours, but it is counted once, and loops in the mesh come to an end.
        if (polygon->flags == flags) continue;
        _mesh->setPolyFlags(next, flags);
        area += AreaOf(*tile, *polygon);
        for (auto link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
            open.push_back(tile->links[link].ref);
    }
    return area;
}

/// Leaves every polygon flagged, so that searches see all of them.
dtPolyRef NavSurface::InLargestPart() {
    std::pair<float, dtPolyRef> largest{-1, 0};
    // A part returns its whole area at its first polygon and 0 at the others, so parts of 30 and
    // 50 square metres compete with just these. Starting at -1 lets even an area of 0 win over the
    // null reference.
    for (dtPolyRef polygon : AllPolygons()) largest = std::max(largest, {Flood(polygon, MEASURED), polygon});
    return largest.second;
}

std::optional<NavSurface::Spot> NavSurface::Nearest(const glm::vec3& point, float distance) const {
    if (!IsFinite(point) || !(distance >= 0)) return std::nullopt;
    // The cap keeps the box finite when the caller allows any distance.
    const glm::vec3 halfSize(std::min(distance, FARTHEST_SEARCH));
    Spot spot{};
    _query.findNearestPoly(&point.x, &halfSize.x, &_filter, &spot.polygon, &spot.point.x);
    // With a distance of 3, a spot 2.5 m away along both x and z is inside the box but about 3.5 m
    // off, and is refused.
    if (!spot.polygon || glm::distance(spot.point, point) > distance) return std::nullopt;  // Detour searches a box
    return spot;
}

glm::vec3 NavSurface::ClosestOn(dtPolyRef polygon, const glm::vec3& point) const {
    glm::vec3 closest = point;
    _query.closestPointOnPoly(polygon, &point.x, &closest.x, nullptr);
    return closest;
}

std::optional<NavSurface::Corridor> NavSurface::FindCorridor(const Spot& from, const glm::vec3& goal) {
    // The near reach is tried first because only a goal found with it can make the path complete;
    // one found with the wider reach gives a partial path.
    const auto standing = Nearest(goal, STANDING_REACH), to = standing ? standing : Nearest(goal, GOAL_REACH);
    if (!to) return std::nullopt;
    int count = 0;
    _query.findPath(from.polygon, to->polygon, &from.point.x, &to->point.x, &_filter, _corridor.data(), &count,
                    LONGEST_CORRIDOR);
    if (count == 0) return std::nullopt;
    Corridor corridor{{_corridor.data(), std::size_t(count)}, to->point, standing.has_value()};
    // If the goal's polygon was not reached, Detour returns the way to the nearest one it found,
    // so the end is moved onto that last polygon.
    if (corridor.polygons.back() != to->polygon) {
        corridor.isComplete = false;
        corridor.end = ClosestOn(corridor.polygons.back(), to->point);
    }
    return corridor;
}

void NavSurface::FindCorners(const glm::vec3& from, std::span<const dtPolyRef> polygons, const glm::vec3& end,
                             std::vector<glm::vec3>& corners) const {
    // The way bends at most once at each border between polygons, so n polygons need room for n -
    // 1 bends plus start and end, which is n + 1.
    corners.resize(polygons.size() + 1);
    int count = 0;
    _query.findStraightPath(&from.x, &end.x, polygons.data(), int(polygons.size()), &corners.front().x, nullptr,
                            nullptr, &count, int(corners.size()));
    corners.resize(std::size_t(count));
}

NavPath NavSurface::FindPath(const glm::vec3& from, const glm::vec3& to) {
    const auto start = Nearest(from, STANDING_REACH);
    const auto corridor = start ? FindCorridor(*start, to) : std::nullopt;
    if (!corridor) return {};
    NavPath path{corridor->isComplete ? NavPath::Status::Complete : NavPath::Status::Partial};
    FindCorners(start->point, corridor->polygons, corridor->end, path.corners);
    return path;
}

}  // namespace engine
