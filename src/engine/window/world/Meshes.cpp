#include "engine/window/world/Meshes.h"

#include <glm/matrix.hpp>

#include "engine/window/world/SharedCorners.h"

using namespace engine;

namespace window {

namespace {
std::unique_ptr<Geometry> MakeGeometry() {
    return std::make_unique<Geometry>(sizeof(Mesh::Vertex), std::initializer_list<Geometry::Field>{
                                                                {3, GL_FLOAT, offsetof(Mesh::Vertex, position)},
                                                                {3, GL_FLOAT, offsetof(Mesh::Vertex, normal)},
                                                                {4, GL_UNSIGNED_BYTE, offsetof(Mesh::Vertex, color)}});
}

void Fill(Geometry& geometry, const Mesh& mesh, GLenum usage) {
    geometry.SetVertices(std::as_bytes(std::span(mesh.vertices)), usage);
    geometry.SetIndices(mesh.indices, usage);
}

std::unique_ptr<Geometry> Upload(const Mesh& mesh) {
    std::unique_ptr<Geometry> geometry = MakeGeometry();
    const bool isModel = !mesh.rowSizes.empty();  // the sky's colours blend from corner to corner
    Fill(*geometry, isModel ? WithSharedCorners(mesh) : mesh, GL_STATIC_DRAW);
    return geometry;
}
}  // namespace

Meshes::Meshes() : _passing(MakeGeometry()) {}

void Meshes::Draw(const Piece& piece) {
    const std::size_t count = piece.mesh->indices.size() - piece.firstIndex;
    if (piece.shading == Shading::Effect) {
        glDisable(GL_CULL_FACE);
        Fill(*_passing, *piece.mesh, GL_STREAM_DRAW);
        return _passing->Draw(piece.firstIndex, count);
    }
    glEnable(GL_CULL_FACE);
    glFrontFace(glm::determinant(glm::mat3(piece.toWorld)) < 0 ? GL_CCW : GL_CW);
    _geometries.Of(piece.mesh, Upload).Draw(piece.firstIndex, count);
}

}  // namespace window
