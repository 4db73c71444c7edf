#include "engine/graphics/effects/EffectRenderer.h"

#include "engine/graphics/World.h"

COMPONENT(engine::EffectRenderer);

namespace engine {

void EffectRenderer::OnEnabled() { _world->Add(*this); }

void EffectRenderer::OnDisabled() {
    if (_world) _world->Remove(*this);
}

}  // namespace engine
