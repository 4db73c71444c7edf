#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/Extent.h"

namespace engine {

/// Coloured triangles, ready to be drawn.
struct Mesh {
    struct Vertex {
        glm::vec3 position, normal;
        /// Red is in the lowest byte. The highest is 0 where neither light nor fog changes the colour, and else 255;
        /// on cloth it is the brightness of a pattern there, from 128 for black to 254 for full.
        std::uint32_t color;
    };
    static constexpr float ALWAYS_SEEN = std::numeric_limits<float>::infinity();

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<float> rowSizes;  // for each triangle of a model, how large the shape is that it belongs to
    Extent extent;

    /// A convex face. Seen from outside, its corners go round as a clock's hands do. A large one is cut into several,
    /// so that fog which is worked out at the corners is right between them, too.
    void AddFace(std::span<const glm::vec3> corners, const glm::vec3& color, bool glows, float rowSize = ALWAYS_SEEN);
    void Add(const Mesh& other, const glm::mat4& placement);
    /// Puts the triangles of small shapes first, so that a draw can begin behind them.
    void SortBySize();
    /// In a sorted mesh, where the shapes of at least this size begin.
    std::size_t FirstIndexOfSize(float size) const;
};
using MeshPointer = std::shared_ptr<const Mesh>;

/// By how much a matrix stretches along the axis where it does so most.
float LargestScale(const glm::mat4& matrix);

}  // namespace engine
