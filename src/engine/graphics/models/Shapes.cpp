#include "engine/graphics/models/Shapes.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <numbers>
#include <random>

namespace engine::shapes {

namespace {
Polygon Reversed(Polygon polygon) {
    std::ranges::reverse(polygon);
    return polygon;
}

/// Four corners that do not lie in one plane become two faces.
void AddSide(Shape& shape, const Polygon& corners) {
    const glm::vec3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
    if (std::abs(glm::dot(corners[3] - corners[0], normal)) <= 1e-4f * glm::length(normal))
        return shape.push_back(corners);
    shape.push_back({corners[0], corners[1], corners[2]});
    shape.push_back({corners[0], corners[2], corners[3]});
}

/// Joins outlines with equally many corners, each of which faces away from the next, and closes both ends.
Shape Skin(const std::vector<Polygon>& outlines) {
    Shape shape{outlines.front(), Reversed(outlines.back())};
    for (std::size_t level = 1; level < outlines.size(); ++level) {
        const Polygon &lower = outlines[level - 1], &upper = outlines[level];
        for (std::size_t i = 0; i < lower.size(); ++i) {
            const std::size_t next = (i + 1) % lower.size();
            AddSide(shape, {lower[next], lower[i], upper[i], upper[next]});
        }
    }
    return shape;
}

Polygon Outline(const Section& section) {
    const glm::vec2 half = section.size * .5f;
    const glm::vec2 inner = half - std::min({section.cut, half.x * .95f, half.y * .95f});
    const glm::vec2 points[] = {{half.x, -inner.y}, {half.x, inner.y},   {inner.x, half.y},   {-inner.x, half.y},
                                {-half.x, inner.y}, {-half.x, -inner.y}, {-inner.x, -half.y}, {inner.x, -half.y}};
    Polygon outline;
    for (const glm::vec2& point : points)
        outline.emplace_back(point.x + section.shift.x, section.height, point.y + section.shift.y);
    return outline;
}

Polygon Circle(float radius, float height, int sides) {
    Polygon circle;
    for (int i = 0; i < sides; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * (float(i) + .5f) / float(sides);
        circle.emplace_back(radius * std::cos(angle), height, radius * std::sin(angle));
    }
    return circle;
}

void MakeClockwise(std::vector<glm::vec2>& outline) {
    float area = 0;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const glm::vec2 &point = outline[i], &next = outline[(i + 1) % outline.size()];
        area += point.x * next.y - next.x * point.y;
    }
    if (area > 0) std::ranges::reverse(outline);
}
}  // namespace

Shape Loft(const std::vector<Section>& sections) {
    std::vector<Polygon> outlines;
    outlines.reserve(sections.size());
    for (const Section& section : sections) outlines.push_back(Outline(section));
    Shape shape = Skin(outlines);
    for (Polygon& face : shape) {  // corners that are not cut come twice
        face.erase(std::ranges::unique(face).begin(), face.end());
        if (face.size() > 1 && face.front() == face.back()) face.pop_back();
    }
    return shape;
}

Shape Box(const glm::vec3& size, float cut) {
    const glm::vec2 whole(size.x, size.z), end = whole - 2 * cut;
    if (cut <= 0) return Loft({{0, whole}, {size.y, whole}});
    return Loft({{0, end, cut}, {cut, whole, cut}, {size.y - cut, whole, cut}, {size.y, end, cut}});
}

Shape Drum(float radius, float upperRadius, float height, int sides) {
    return Skin({Circle(radius, 0, sides), Circle(upperRadius, height, sides)});
}

Shape Prism(std::vector<glm::vec2> outline, float thickness) {
    MakeClockwise(outline);
    Polygon right, left;
    for (const glm::vec2& point : outline) {
        right.emplace_back(thickness / 2, point.y, point.x);
        left.emplace_back(-thickness / 2, point.y, point.x);
    }
    return Skin({right, left});
}

Shape Patch(std::vector<glm::vec2> outline) {
    MakeClockwise(outline);
    Polygon face;
    for (const glm::vec2& point : outline) face.emplace_back(point.x, 0, point.y);
    return {face};
}

Shape Ring(float innerRadius, float outerRadius, int sides) {
    const Polygon inner = Circle(innerRadius, 0, sides), outer = Circle(outerRadius, 0, sides);
    Shape shape;
    for (std::size_t i = 0; i < inner.size(); ++i) {
        const std::size_t next = (i + 1) % inner.size();
        shape.push_back({inner[i], inner[next], outer[next], outer[i]});
    }
    return shape;
}

Shape Hills(const glm::vec3& size, int peaks, int seed) {
    std::mt19937 dice(static_cast<unsigned>(seed));
    auto between = [&](float low, float high) { return low + (high - low) * float(dice() % 1000) / 1000; };
    const float step = size.x / float(2 * peaks);
    Shape shape;
    glm::vec3 left(-size.x / 2, 0, 0);
    for (int i = 1; i <= 2 * peaks; ++i) {
        const float height = i == 2 * peaks ? 0 : i % 2 ? between(.55f, 1) : between(.25f, .5f);
        const glm::vec3 right(-size.x / 2 + step * float(i), size.y * height, 0);
        for (float side : {-1.f, 1.f}) {
            const glm::vec3 leftFoot(left.x, 0, side * size.z / 2), rightFoot(right.x, 0, side * size.z / 2);
            glm::vec3 bulge = (left + right + leftFoot + rightFoot) / 4.f;
            bulge.x += step * between(-.25f, .25f);
            bulge.y *= between(.8f, 1.3f);
            const Polygon rim = {leftFoot, rightFoot, right, left};
            for (std::size_t corner = 0; corner < rim.size(); ++corner) {
                const Polygon face = {rim[corner], rim[(corner + 1) % rim.size()], bulge};
                shape.push_back(side > 0 ? face : Reversed(face));
            }
        }
        left = right;
    }
    return shape;
}

}  // namespace engine::shapes
