#pragma once
#include "engine/graphics/models/Mesh.h"

namespace engine {

/// Collects the flat-coloured shapes of one effect for one camera; they are drawn with one call, in the order given.
/// Places are in the world. Shapes are seen from both sides, take fog but no light, and are blended by their alpha.
class Sketch {
public:
    /// Where the shapes are seen from. `right` and `up` are unit vectors across the picture.
    struct Viewer {
        glm::vec3 eye{0}, right{1, 0, 0}, up{0, 1, 0};
        bool isOrthographic = false;
    };
    /// A point on the middle line of a ribbon.
    struct Knot {
        glm::vec3 place;
        float width;
        glm::vec4 color;
    };

    explicit Sketch(const Viewer& viewer) : _viewer(viewer) {}
    const Viewer& SeenFrom() const { return _viewer; }

    /// A regular polygon that faces the viewer, turned by `degrees`.
    void AddDisc(const glm::vec3& middle, float radius, int corners, float degrees, const glm::vec4& color);
    /// A star that faces the viewer: its points reach the radius, and its notches the inner radius.
    void AddStar(const glm::vec3& middle, float radius, float innerRadius, int points, float degrees,
                 const glm::vec4& color);
    /// A band through the knots that turns its flat side to the viewer. Two knots make a streak.
    void AddRibbon(std::span<const Knot> knots);
    void AddStreak(const Knot& from, const Knot& to);

    /// Hands over the triangles. The highest byte of their colours is the alpha.
    Mesh Finish() { return std::move(_mesh); }

private:
    std::uint32_t AddCorner(const glm::vec3& place, const glm::vec4& color);
    glm::vec3 Around(const glm::vec3& middle, float radius, float degrees) const;

    Viewer _viewer;
    Mesh _mesh;
};

}  // namespace engine
