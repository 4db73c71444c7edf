#include "engine/graphics/views/JoinedScenery.h"

namespace engine {

namespace {
constexpr float CELL = 24;  // metres

/// Pieces with the same key can be drawn as one.
auto JoiningKey(const Piece& piece) {
    auto numbers = [](const glm::vec4& vector) { return std::array{vector.x, vector.y, vector.z, vector.w}; };
    const glm::vec3 cell = glm::round(piece.extent.Center() / CELL);
    return std::tuple(cell.x, cell.z, piece.layer, piece.order, piece.shading, piece.castsShadow, numbers(piece.tint),
                      numbers(piece.glow), numbers(piece.outline), piece.outlineWidth);
}
}  // namespace

JoinedScenery::JoinedScenery(std::span<const Piece> pieces) {
    std::map<decltype(JoiningKey({})), std::vector<const Piece*>> groups;
    for (const Piece& piece : pieces) groups[JoiningKey(piece)].push_back(&piece);
    for (const auto& [key, group] : groups) {
        auto mesh = std::make_shared<Mesh>(), farMesh = std::make_shared<Mesh>();
        for (const Piece* piece : group) {
            mesh->Add(*piece->mesh, piece->toWorld);
            farMesh->Add(piece->farMesh ? *piece->farMesh : *piece->mesh, piece->toWorld);
        }
        mesh->SortBySize();
        farMesh->SortBySize();
        Piece& joined = _pieces.emplace_back(*group.front());
        joined.toWorld = glm::mat4(1);
        joined.extent = mesh->extent;
        joined.mesh = std::move(mesh);
        joined.farMesh = std::move(farMesh);
    }
}

const std::shared_ptr<const ShadowMap>& JoinedScenery::Shadows(const glm::vec3& toSun, int mostTexels) {
    if (_toSun == toSun && _mostTexels == mostTexels) return _shadows;
    _toSun = toSun;
    _mostTexels = mostTexels;
    std::optional<ShadowMap> map = ShadowMap::OfScenery(_pieces, toSun, mostTexels);
    _shadows = map ? std::make_shared<ShadowMap>(std::move(*map)) : nullptr;
    return _shadows;
}

}  // namespace engine
