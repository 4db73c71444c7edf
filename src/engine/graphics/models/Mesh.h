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
        std::uint32_t color;  // red in the lowest byte; the highest is 0 where neither light nor fog changes it
    };
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    Extent extent;

    /// A convex face. Seen from outside, its corners go round as a clock's hands do.
    void AddFace(std::span<const glm::vec3> corners, const glm::vec3& color, bool glows);
    void Add(const Mesh& other, const glm::mat4& placement);
};
using MeshPointer = std::shared_ptr<const Mesh>;

}  // namespace engine
