/*
 * Builds triangle meshes by cutting convex faces, merging placed meshes and sorting triangles by
 * the size of their shapes. AddCut chooses the axes along which a face is too long, and AddSlices
 * halves it again and again until no plane crosses it, then appends it as a fan of triangles.
 * Three indices and one row size belong to each triangle, so both lists have to grow and be
 * reordered together.
 */
#include "engine/graphics/models/Mesh.h"

#include <algorithm>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/packing.hpp>
#include <numeric>
#include <optional>

namespace engine {

namespace {
using Corners = std::vector<glm::vec3>;
constexpr float LARGEST_FACE = 16;  // metres along an axis
constexpr float FAR_SHARE = .25f;   // far from the origin, where no camera comes, a face may be this share of the way
constexpr float FARTHEST_CUT = 1e5f, THINNEST_SLICE = .01f;
constexpr float CUT_AGAIN_SCALE = 1.5f;

/// Of the planes across an axis at which faces are cut, the first one between two places. All faces share these
/// planes, so that neighbours meet in the same points.
std::optional<float> CutBetween(float low, float high) {
    // The planes lie at 0, 16, 32, 48, 64, 80, 100, 125 and so on, and at the same places below 0.
    // A face from 10 to 40 is cut at 16, and its upper part then at 32. The margin of
    // THINNEST_SLICE keeps a half that ends at a plane from being cut there again without end.
    for (float plane = 0; plane < FARTHEST_CUT; plane += std::max(LARGEST_FACE, plane * FAR_SHARE))
        for (float each : {plane, -plane})
            if (each > low + THINNEST_SLICE && each < high - THINNEST_SLICE) return each;
    return std::nullopt;
}

// Walks around a convex face and keeps what lies below the plane for a side of -1, or above it for
// 1. Corners right on the plane go to both halves.
Corners SideOf(std::span<const glm::vec3> corners, int axis, float plane, float side) {
    Corners kept;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const glm::vec3 &from = corners[i], &to = corners[(i + 1) % corners.size()];
        const float fromBeyond = (from[axis] - plane) * side, toBeyond = (to[axis] - plane) * side;
        if (fromBeyond >= 0) kept.push_back(from);
        if (fromBeyond * toBeyond >= 0) continue;
        // Always reckoned from the lower end to the higher, whichever way the face runs. Two faces
        // that share an edge in opposite directions so get exactly the same point, and no crack
        // opens between them.
        const glm::vec3 &low = from[axis] < to[axis] ? from : to, &high = from[axis] < to[axis] ? to : from;
        kept.push_back(low + (high - low) * ((plane - low[axis]) / (high[axis] - low[axis])));
        // Rounding could leave the point slightly off the plane.
        kept.back()[axis] = plane;
    }
    return kept;
}

Extent Around(std::span<const glm::vec3> corners) {
    Extent around;
    for (const glm::vec3& corner : corners) around.Include(corner);
    return around;
}

/// Adds a face whose vertices are like the given one, cut at all planes across the chosen axes.
void AddSlices(Mesh& mesh, std::span<const glm::vec3> corners, const Mesh::Vertex& like, float rowSize,
               const glm::bvec3& isCut) {
    const Extent around = Around(corners);
    for (int axis = 0; axis < 3; ++axis) {
        const std::optional<float> plane = isCut[axis] ? CutBetween(around.min[axis], around.max[axis]) : std::nullopt;
        if (!plane) continue;
        // One axis is cut in each call; the calls for the two halves look at the others again.
        for (float side : {-1.f, 1.f}) AddSlices(mesh, SideOf(corners, axis, *plane, side), like, rowSize, isCut);
        return;
    }
    const auto first = std::uint32_t(mesh.vertices.size());
    for (const glm::vec3& corner : corners) mesh.vertices.push_back({corner, like.normal, like.color});
    mesh.extent.Include(around);
    // Five corners give the triangles 0 1 2, 0 2 3 and 0 3 4, which is right only for convex
    // faces.
    for (std::uint32_t i = 2; i < corners.size(); ++i) {
        mesh.indices.insert(mesh.indices.end(), {first, first + i - 1, first + i});
        mesh.rowSizes.push_back(rowSize);
    }
}

void AddCut(Mesh& mesh, std::span<const glm::vec3> corners, const Mesh::Vertex& like, float rowSize) {
    const Extent around = Around(corners);
    const bool takesFog = like.color >> 24 != 0;
    // A face 200 m from the origin may be 50 m long before it is cut. Without fog the limit is
    // infinite, and it stays whole.
    const float largest = takesFog ? std::max(LARGEST_FACE, around.DistanceTo({}) * FAR_SHARE) : Mesh::ALWAYS_SEEN;
    AddSlices(mesh, corners, like, rowSize, glm::greaterThan(around.Size(), glm::vec3(largest)));
}
}  // namespace

float LargestScale(const glm::mat4& matrix) {
    const glm::mat3 axes(matrix);
    return std::max({glm::length(axes[0]), glm::length(axes[1]), glm::length(axes[2])});
}

void Mesh::AddFace(std::span<const glm::vec3> corners, const glm::vec3& color, bool glows, float rowSize) {
    glm::vec3 area(0);
    for (std::size_t i = 2; i < corners.size(); ++i)
        area += glm::cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
    // The sum of the cross products points along the normal and is twice as long as the area. A
    // face with next to no area has no usable normal and is left out.
    if (glm::length(area) < 1e-9f) return;
    AddCut(*this, corners, {{}, glm::normalize(area), glm::packUnorm4x8({color, glows ? 0 : 1})}, rowSize);
}

void Mesh::Add(const Mesh& other, const glm::mat4& placement) {
    const float volume = glm::determinant(placement), scale = LargestScale(placement);
    if (volume == 0) return;
    // The inverse transpose keeps normals at right angles to their faces when the axes are scaled
    // unevenly. It needs a matrix with an inverse, hence the return above for a volume of 0.
    const glm::mat3 turn = glm::inverseTranspose(glm::mat3(placement));
    std::vector<Vertex> placed = other.vertices;
    for (Vertex& vertex : placed) {
        vertex = {placement * glm::vec4(vertex.position, 1), glm::normalize(turn * vertex.normal), vertex.color};
        extent.Include(vertex.position);
    }
    // Beyond this scale a piece of 16 m would be longer than 24 m, so the triangles go through
    // AddCut, which adds their vertices itself.
    const bool isCutAgain = scale > CUT_AGAIN_SCALE;
    const auto first = std::uint32_t(vertices.size());
    if (!isCutAgain) vertices.insert(vertices.end(), placed.begin(), placed.end());
    for (std::size_t i = 0; i < other.rowSizes.size(); ++i) {
        std::uint32_t a = other.indices[3 * i], b = other.indices[3 * i + 1], c = other.indices[3 * i + 2];
        // A mirroring placement turns the corners' order around, and the swap turns it back.
        if (volume < 0) std::swap(a, c);
        const float rowSize = other.rowSizes[i] * scale;
        if (isCutAgain) {
            AddCut(*this, std::array{placed[a].position, placed[b].position, placed[c].position}, placed[a], rowSize);
            continue;
        }
        indices.insert(indices.end(), {first + a, first + b, first + c});
        rowSizes.push_back(rowSize);
    }
}

void Mesh::SortBySize() {
    std::vector<std::size_t> order(rowSizes.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [this](std::size_t triangle) { return rowSizes[triangle]; });
    const std::vector<std::uint32_t> oldIndices = indices;
    const std::vector<float> oldSizes = rowSizes;
    for (std::size_t i = 0; i < order.size(); ++i) {
        // If order begins with 2, the first triangle takes the old indices 6 to 8.
        std::copy_n(&oldIndices[3 * order[i]], 3, &indices[3 * i]);
        rowSizes[i] = oldSizes[order[i]];
    }
}

std::size_t Mesh::FirstIndexOfSize(float size) const {
    // For sizes .1, .5 and 2, a wanted .5 gives index 3. If all are smaller, it is the end of the
    // indices, and nothing is left to draw.
    return 3 * std::size_t(std::ranges::lower_bound(rowSizes, size) - rowSizes.begin());
}

}  // namespace engine
