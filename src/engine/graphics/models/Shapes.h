#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

/// The simple shapes that models are made of. They stand on the origin, with y up.
namespace engine::shapes {

/// The corners of a convex face, which go round as a clock's hands do when it is seen from outside.
using Polygon = std::vector<glm::vec3>;
using Shape = std::vector<Polygon>;

/// One level of a loft: a rectangle with its corners cut off.
struct Section {
    float height = 0;
    glm::vec2 size{0};  // along x and z
    float cut = 0;
    glm::vec2 shift{0};
};

/// The skin over sections that lie one above the other.
Shape Loft(const std::vector<Section>& sections);
/// A box whose edges are all cut off by `cut`.
Shape Box(const glm::vec3& size, float cut);
/// With an upper radius of 0 it is a cone.
Shape Drum(float radius, float upperRadius, float height, int sides);
/// A convex outline as seen from the side (z, y), so thick along x.
Shape Prism(std::vector<glm::vec2> outline, float thickness);
/// A convex outline as seen from above (x, z), which lies on the ground.
Shape Patch(std::vector<glm::vec2> outline);
/// A band on the ground between two circles.
Shape Ring(float innerRadius, float outerRadius, int sides);
/// A row of crumpled hills along x. The seed decides how they look.
Shape Hills(const glm::vec3& size, int peaks, int seed);

}  // namespace engine::shapes
