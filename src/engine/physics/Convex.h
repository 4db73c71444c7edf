#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/graphics/Extent.h"

namespace engine {

/// A convex shape in the world: all that lies within the radius of the hull of some points.
struct RoundedHull {
    std::span<const glm::vec3> points;
    float radius = 0;

    Extent Bounds() const;
};

/// How two shapes lie to each other.
struct Separation {
    float distance = 0;   // negative where they overlap
    glm::vec3 normal{0};  // from the second shape towards the first
    glm::vec3 point{0};   // on the second shape
};
Separation SeparationOf(const RoundedHull& first, const RoundedHull& second);
/// Cheaper than SeparationOf where the shapes lie deep in each other.
bool Overlap(const RoundedHull& first, const RoundedHull& second);

/// The path of a sphere's centre; with a radius of 0 it is a ray.
struct Sweep {
    glm::vec3 origin, direction;  // the direction has length 1
    float length = 0, radius = 0;
};

/// One convex piece of a collider, in the world: a sphere, a capsule, or flat faces. Shaping it anew keeps its memory.
class Convex {
public:
    struct Hit {
        float distance;
        glm::vec3 point, normal;
    };

    void SetCapsule(const glm::vec3& from, const glm::vec3& to, float radius);
    /// The cube of edge 1 around the origin, transformed.
    void SetBox(const glm::mat4& toWorld);
    void Clear();
    /// Seen from outside, the corners go round clockwise.
    void AddFace(std::span<const glm::vec3> corners, const glm::mat4& toWorld);

    RoundedHull Hull() const { return {std::span(_points).first(_hullSize), _radius}; }
    bool IsRound() const { return _faces.empty(); }
    /// None if the sweep misses it, or starts in it.
    std::optional<Hit> Cast(const Sweep& sweep) const;
    /// A round piece gives those of the box around it.
    void AddTrianglesTo(std::vector<glm::vec3>& corners) const;

private:
    struct Face {
        std::size_t first, count;
        glm::vec3 normal;
    };
    std::span<const glm::vec3> CornersOf(const Face& face) const { return {_points.data() + face.first, face.count}; }
    bool Holds(const Face& face, const glm::vec3& point) const;
    std::optional<Hit> CastRayAtFaces(const Sweep& ray) const;

    std::vector<glm::vec3> _points;  // the corners of one face after the other
    std::size_t _hullSize = 0;       // so many of them are enough for the hull
    std::vector<Face> _faces;
    float _radius = 0;
};

}  // namespace engine
