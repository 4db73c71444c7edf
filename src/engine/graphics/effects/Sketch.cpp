#include "engine/graphics/effects/Sketch.h"

#include <glm/packing.hpp>

#include "engine/core/Math.h"

namespace engine {

std::uint32_t Sketch::AddCorner(const glm::vec3& place, const glm::vec4& color) {
    _mesh.vertices.push_back({place, {0, 1, 0}, glm::packUnorm4x8(color)});
    _mesh.extent.Include(place);
    return std::uint32_t(_mesh.vertices.size() - 1);
}

glm::vec3 Sketch::Around(const glm::vec3& middle, float radius, float degrees) const {
    const float angle = glm::radians(degrees);
    return middle + (_viewer.right * std::sin(angle) + _viewer.up * std::cos(angle)) * radius;
}

void Sketch::AddDisc(const glm::vec3& middle, float radius, int corners, float degrees, const glm::vec4& color) {
    const auto first = std::uint32_t(_mesh.vertices.size());
    for (int i = 0; i < corners; ++i) {
        const std::uint32_t last =
            AddCorner(Around(middle, radius, degrees + 360.f * float(i) / float(corners)), color);
        if (i >= 2) _mesh.indices.insert(_mesh.indices.end(), {first, last - 1, last});
    }
}

void Sketch::AddStar(const glm::vec3& middle, float radius, float innerRadius, int points, float degrees,
                     const glm::vec4& color) {
    const std::uint32_t center = AddCorner(middle, color);
    for (int i = 0; i < 2 * points; ++i) {
        const float angle = degrees + 180.f * float(i) / float(points);
        const std::uint32_t corner = AddCorner(Around(middle, i % 2 ? innerRadius : radius, angle), color);
        _mesh.indices.insert(_mesh.indices.end(), {center, corner, i + 1 < 2 * points ? corner + 1 : center + 1});
    }
}

void Sketch::AddRibbon(std::span<const Knot> knots) {
    if (knots.size() < 2) return;
    for (std::size_t i = 0; i < knots.size(); ++i) {
        const Knot& knot = knots[i];
        const glm::vec3 along = knots[std::min(i + 1, knots.size() - 1)].place - knots[i > 0 ? i - 1 : 0].place;
        const glm::vec3 sight =
            _viewer.isOrthographic ? glm::cross(_viewer.right, _viewer.up) : knot.place - _viewer.eye;
        const glm::vec3 across = Normalized(glm::cross(Normalized(along), sight)) * (knot.width / 2);
        const std::uint32_t left = AddCorner(knot.place - across, knot.color);
        const std::uint32_t right = AddCorner(knot.place + across, knot.color);
        if (i > 0) _mesh.indices.insert(_mesh.indices.end(), {left - 2, right - 2, right, left - 2, right, left});
    }
}

void Sketch::AddStreak(const Knot& from, const Knot& to) { AddRibbon(std::array{from, to}); }

}  // namespace engine
