#include "engine/graphics/Extent.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>

namespace engine {

std::array<glm::vec3, 8> Extent::Corners() const {
    std::array<glm::vec3, 8> corners;
    for (std::size_t i = 0; i < corners.size(); ++i)
        corners[i] = {i & 1 ? max.x : min.x, i & 2 ? max.y : min.y, i & 4 ? max.z : min.z};
    return corners;
}

void Extent::Include(const glm::vec3& point) { Include(Extent{point, point}); }

void Extent::Include(const Extent& other) {
    min = glm::min(min, other.min);
    max = glm::max(max, other.max);
}

bool Extent::Touches(const Extent& other) const {
    return glm::all(glm::lessThanEqual(min, other.max)) && glm::all(glm::lessThanEqual(other.min, max));
}

float Extent::DistanceTo(const glm::vec3& point) const { return glm::distance(point, glm::clamp(point, min, max)); }

Extent Extent::Transformed(const glm::mat4& matrix) const {
    Extent around;
    if (IsEmpty()) return around;
    for (const glm::vec3& corner : Corners()) around.Include(glm::vec3(matrix * glm::vec4(corner, 1)));
    return around;
}

bool Extent::IsSeenThrough(const glm::mat4& toClip) const {
    if (IsEmpty()) return false;
    std::array<glm::vec4, 8> seen;
    std::ranges::transform(Corners(), seen.begin(),
                           [&](const glm::vec3& corner) { return toClip * glm::vec4(corner, 1); });
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.f, 1.f})
            if (std::ranges::all_of(seen, [=](const glm::vec4& corner) { return corner[axis] * side > corner.w; }))
                return false;
    return true;
}

}  // namespace engine
