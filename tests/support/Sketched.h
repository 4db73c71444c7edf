#pragma once
#include "engine/graphics/effects/EffectRenderer.h"
#include "engine/graphics/effects/Sketch.h"

/// The triangles that an effect shows now to a camera that looks along z.
inline engine::Mesh Sketched(const engine::EffectRenderer& effect) {
    engine::Sketch sketch({.eye = {0, 0, -1000}});
    effect.Draw(sketch);
    return sketch.Finish();
}
