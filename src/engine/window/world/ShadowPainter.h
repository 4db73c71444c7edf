#pragma once
#include "engine/graphics/View.h"
#include "engine/window/world/Meshes.h"

namespace window {

/// Keeps the two depth maps of shadows, and draws each anew only when a view has another one.
class ShadowPainter {
public:
    static constexpr int SCENERY_UNIT = 1, MOVING_UNIT = 2;  // the texture units at which shaders find them

    explicit ShadowPainter(Meshes& meshes) : _meshes(meshes) {}
    /// May leave another target in use.
    void Prepare(const engine::View& view);

private:
    void Draw(const engine::ShadowMap& map, std::optional<DepthTarget>& target, int unit);

    Meshes& _meshes;
    std::optional<Program> _program;
    std::optional<DepthTarget> _scenery, _moving;
    std::weak_ptr<const engine::ShadowMap> _drawnScenery;
    std::optional<engine::ShadowMap> _drawnMoving;
};

}  // namespace window
