#include "engine/window/world/ShadowPainter.h"

#include "engine/window/Shaders.h"

using namespace engine;

namespace window {

void ShadowPainter::Prepare(const View& view) {
    if (view.sceneryShadows && view.sceneryShadows != _drawnScenery.lock()) {
        Draw(*view.sceneryShadows, _scenery, SCENERY_UNIT);
        _drawnScenery = view.sceneryShadows;
    }
    if (view.movingShadows && view.movingShadows != _drawnMoving) {
        Draw(*view.movingShadows, _moving, MOVING_UNIT);
        _drawnMoving = view.movingShadows;
    }
}

void ShadowPainter::Draw(const ShadowMap& map, std::optional<DepthTarget>& target, int unit) {
    if (!_program) _program.emplace(shaders::DEPTH_VERTEX, shaders::DEPTH_FRAGMENT);
    if (!target || target->Side() != map.side) target.emplace(map.side);
    target->Use();
    glClear(GL_DEPTH_BUFFER_BIT);

    // The outermost texels stay clear: they answer for all that lies beyond the map.
    glEnable(GL_SCISSOR_TEST);
    glScissor(1, 1, map.side - 2, map.side - 2);
    glEnable(GL_DEPTH_TEST);
    _program->Use();
    for (const Piece& caster : map.casters) {
        _program->Set("toClip", map.toClip * caster.toWorld);
        _meshes.Draw(caster);
    }
    glDisable(GL_SCISSOR_TEST);
    target->ReadAt(unit);
}

}  // namespace window
