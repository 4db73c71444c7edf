#include "engine/graphics/models/Mesh.h"

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/packing.hpp>

namespace engine {

void Mesh::AddFace(std::span<const glm::vec3> corners, const glm::vec3& color, bool glows) {
    glm::vec3 area(0);
    for (std::size_t i = 2; i < corners.size(); ++i)
        area += glm::cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
    if (glm::length(area) < 1e-9f) return;

    const auto first = std::uint32_t(vertices.size());
    for (const glm::vec3& corner : corners) {
        vertices.push_back({corner, glm::normalize(area), glm::packUnorm4x8({color, glows ? 0 : 1})});
        extent.Include(corner);
    }
    for (std::uint32_t i = 2; i < corners.size(); ++i) indices.insert(indices.end(), {first, first + i - 1, first + i});
}

void Mesh::Add(const Mesh& other, const glm::mat4& placement) {
    const float volume = glm::determinant(placement);
    if (volume == 0) return;
    const glm::mat3 turn = glm::inverseTranspose(glm::mat3(placement));
    const auto first = std::uint32_t(vertices.size());
    for (const Vertex& vertex : other.vertices) {
        vertices.push_back(
            {placement * glm::vec4(vertex.position, 1), glm::normalize(turn * vertex.normal), vertex.color});
        extent.Include(vertices.back().position);
    }
    const std::size_t count = other.indices.size();
    const bool isMirrored = volume < 0;
    for (std::size_t i = 0; i < count; ++i) indices.push_back(first + other.indices[isMirrored ? count - 1 - i : i]);
}

}  // namespace engine
