#include "engine/graphics/light/Light.h"

#include "engine/graphics/World.h"

COMPONENT(engine::Light, _color, _intensity, _range);

namespace engine {

void Light::OnEnabled() { _world->Add(*this); }

void Light::OnDisabled() {
    if (_world) _world->Remove(*this);
}

void Light::SetRange(float range) {
    _range = range;
    SceneObject::NoteChange();
}

}  // namespace engine
