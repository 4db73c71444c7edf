#pragma once
#include <array>
#include <glm/mat4x4.hpp>
#include <limits>

namespace engine {

/// An axis-aligned box that begins empty, and grows to include points and other boxes. Drawing works with it; colliders
/// and the game use `Bounds`, which has a centre and is never empty.
struct Extent {
    glm::vec3 min{std::numeric_limits<float>::max()}, max{std::numeric_limits<float>::lowest()};

    bool IsEmpty() const { return min.x > max.x; }
    glm::vec3 Center() const { return (min + max) * .5f; }
    glm::vec3 Size() const { return max - min; }
    std::array<glm::vec3, 8> Corners() const;
    void Include(const glm::vec3& point);
    void Include(const Extent& other);
    bool Touches(const Extent& other) const;
    /// 0 inside.
    float DistanceTo(const glm::vec3& point) const;
    /// The box around this one after it was moved, turned or flattened.
    Extent Transformed(const glm::mat4& matrix) const;
    /// False only if all of it lies beyond one side of a camera's view.
    bool IsSeenThrough(const glm::mat4& toClip) const;
    bool operator==(const Extent&) const = default;
};

}  // namespace engine
