#pragma once
#include "engine/Engine.h"
#include "engine/graphics/light/ShadowMap.h"

namespace engine {

/// What never moves, joined into a few meshes for each cell of the map, and the shadows that it throws.
class JoinedScenery {
public:
    explicit JoinedScenery(std::span<const Piece> pieces);

    const std::vector<Piece>& Pieces() const { return _pieces; }
    /// The same map as long as the sun and the most texels along its side stay; none if nothing throws a shadow.
    const std::shared_ptr<const ShadowMap>& Shadows(const glm::vec3& toSun, int mostTexels);

private:
    std::vector<Piece> _pieces;
    std::optional<glm::vec3> _toSun;
    int _mostTexels = 0;
    std::shared_ptr<const ShadowMap> _shadows;
};

}  // namespace engine
