/*
 * Turns loose triangles into a Detour mesh of a single tile. BakeNavMesh cuts their extent to the
 * bounds and leads it through FindWalkableCells, FindPolygons and Pack: triangles become columns
 * of cells, these become regions with outlines, then polygons, and at last Detour's own data.
 * Input without walkable ground gives null, while a step that fails throws. The intermediate
 * Recast objects sit in smart pointers, so they are freed on either way out.
 */
#include "engine/navigation/NavBake.h"

#include <fmt/format.h>
#include <recastnavigation/DetourAlloc.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include "engine/graphics/Extent.h"

namespace engine {

namespace {

constexpr float CELL = .2f, CELL_HEIGHT = .05f;
constexpr float STEEPEST_SLOPE = 40;                        // degrees
constexpr int RADIUS = 2, STEP = 6, HEADROOM = 36;          // in cells: 0.4 m, 0.3 m and 1.8 m
// These count areas, not lengths: a cell covers 0.2 x 0.2 = 0.04 square metres, so 8 cells are
// 0.32 and 400 cells are 16 square metres.
constexpr int SMALLEST_REGION = 8, MERGED_REGION = 400;     // in cells
constexpr int LONGEST_EDGE = 60;                            // in cells
constexpr float EDGE_ERROR = 1;                             // in cells
constexpr float DETAIL_SPACING = 1.6f, DETAIL_ERROR = .1f;  // in metres
constexpr float LARGEST_AREA = 600 * 600, GREATEST_HEIGHT = 400;

// Recast's allocators report a lack of memory by returning null, which is turned into an exception
// here so that the steps can dereference the result.
template <class T> auto Hold(T* allocated, void (*free)(T*)) {
    if (!allocated) throw std::bad_alloc();
    return std::unique_ptr<T, void (*)(T*)>(allocated, free);
}

void Check(bool hasWorked, std::string_view step) {
    if (!hasWorked) throw std::runtime_error(fmt::format("the navigation mesh fails at its {}", step));
}

/// Rasterizes the triangles into columns of cells, and keeps the free room above those that can be walked on.
/// Recast's ledge filter is left out: it takes stairs for steep ground, and erosion keeps away from edges anyway.
void FindWalkableCells(rcContext& context, const std::vector<glm::vec3>& triangles, const Extent& extent,
                       rcCompactHeightfield& cells) {
    int width = 0, depth = 0;
    rcCalcGridSize(&extent.min.x, &extent.max.x, CELL, &width, &depth);
    const auto solid = Hold(rcAllocHeightfield(), rcFreeHeightField);
    Check(rcCreateHeightfield(&context, *solid, width, depth, &extent.min.x, &extent.max.x, CELL, CELL_HEIGHT), "grid");
    // The small allowance lets a slope of exactly 40 degrees pass in spite of rounding; its upward
    // part is about 0.766.
    const float leastUp = std::cos(glm::radians(STEEPEST_SLOPE)) - 1e-4f;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const glm::vec3 &a = triangles[i], &b = triangles[i + 1], &c = triangles[i + 2];
        // The winding of the corners decides which way a triangle faces. One that is too steep or
        // faces down is still rasterized below, as it can block the way or limit the headroom.
        const float up = Normalized(glm::cross(b - a, c - a)).y;
        const bool isGroundsUnderside = up < 0 && std::max({a.y, b.y, c.y}) < extent.min.y + CELL_HEIGHT;
        if (isGroundsUnderside) continue;  // it is no ceiling, and would cost as much as all the ground
        const auto area = up >= leastUp ? RC_WALKABLE_AREA : RC_NULL_AREA;
        Check(rcRasterizeTriangle(&context, &a.x, &b.x, &c.x, area, *solid, STEP), "triangles");
    }
    // The order matters: this filter can make low obstacles such as kerbs walkable, and the next
    // one then takes away whatever has less than 1.8 m free above it, including those.
    rcFilterLowHangingWalkableObstacles(&context, STEP, *solid);
    rcFilterWalkableLowHeightSpans(&context, HEADROOM, *solid);
    Check(rcBuildCompactHeightfield(&context, HEADROOM, STEP, *solid, cells), "cells");
    Check(rcErodeWalkableArea(&context, RADIUS, cells), "erosion");
}

void FindPolygons(rcContext& context, rcCompactHeightfield& cells, rcPolyMesh& polygons) {
    Check(rcBuildDistanceField(&context, cells), "distances");
    // The border is 0 because there is only one tile, with no neighbours to match.
    Check(rcBuildRegions(&context, cells, 0, SMALLEST_REGION, MERGED_REGION), "regions");
    const auto contours = Hold(rcAllocContourSet(), rcFreeContourSet);
    Check(rcBuildContours(&context, cells, EDGE_ERROR, LONGEST_EDGE, *contours), "contours");
    // Without contours the polygon mesh stays empty, which BakeNavMesh answers with null instead
    // of an error.
    if (contours->nconts > 0) Check(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, polygons), "polygons");
}

BakedMesh Pack(const rcPolyMesh& polygons, const rcPolyMeshDetail& detail) {
    // Recast counted the walker's sizes in cells, but Detour takes them in world units, hence the
    // products: 36 * 0.05 = 1.8, 2 * 0.2 = 0.4 and 6 * 0.05 = 0.3.
    dtNavMeshCreateParams params{.verts = polygons.verts,
                                 .vertCount = polygons.nverts,
                                 .polys = polygons.polys,
                                 .polyFlags = polygons.flags,
                                 .polyAreas = polygons.areas,
                                 .polyCount = polygons.npolys,
                                 .nvp = polygons.nvp,
                                 .detailMeshes = detail.meshes,
                                 .detailVerts = detail.verts,
                                 .detailVertsCount = detail.nverts,
                                 .detailTris = detail.tris,
                                 .detailTriCount = detail.ntris,
                                 .walkableHeight = HEADROOM * CELL_HEIGHT,
                                 .walkableRadius = RADIUS * CELL,
                                 .walkableClimb = STEP * CELL_HEIGHT,
                                 .cs = CELL,
                                 .ch = CELL_HEIGHT,
                                 .buildBvTree = true};
    std::ranges::copy(polygons.bmin, params.bmin);
    std::ranges::copy(polygons.bmax, params.bmax);
    BakedMesh mesh(dtAllocNavMesh());
    unsigned char* data = nullptr;
    int size = 0;
    Check(mesh && dtCreateNavMeshData(&params, &data, &size), "data");
    // The mesh owns the data only once init has succeeded. After a failure it must be freed here,
    // before Check throws.
    const bool hasTakenData = dtStatusSucceed(mesh->init(data, size, DT_TILE_FREE_DATA));
    if (!hasTakenData) dtFree(data);
    Check(hasTakenData, "tile");
    return mesh;
}

}  // namespace

void DetourFree::operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }

BakedMesh BakeNavMesh(const std::vector<glm::vec3>& triangles, const Bounds& within) {
    Extent extent;
    for (const glm::vec3& corner : triangles) extent.Include(corner);
    // The extra 0.2 m at the top gives perfectly flat ground a height above zero, so it passes the
    // next test.
    extent = {glm::max(extent.min, within.Min()), glm::min(extent.max + glm::vec3(0, CELL, 0), within.Max())};
    const glm::vec3 size = extent.Size();
    // The condition is negated as a whole, so a size that is not a number also ends here.
    if (!(size.x > CELL && size.y > 0 && size.z > CELL)) return nullptr;
    // The largest area makes 360000 / 0.04 = 9 million columns. The greatest height makes 400 /
    // 0.05 = 8000 layers, just within the 8191 that a Recast span can express.
    Check(size.x * size.z <= LARGEST_AREA && size.y <= GREATEST_HEIGHT, "size");

    rcContext context(false);
    const auto cells = Hold(rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
    FindWalkableCells(context, triangles, extent, *cells);
    const auto polygons = Hold(rcAllocPolyMesh(), rcFreePolyMesh);
    FindPolygons(context, *cells, *polygons);
    if (polygons->npolys == 0) return nullptr;
    const auto detail = Hold(rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
    // The polygons follow the ground only roughly, so heights are sampled from the cells every 1.6
    // m, and detail is added where the surface is off by more than 0.1 m.
    Check(rcBuildPolyMeshDetail(&context, *polygons, *cells, DETAIL_SPACING, DETAIL_ERROR, *detail), "heights");
    return Pack(*polygons, *detail);
}

}  // namespace engine
