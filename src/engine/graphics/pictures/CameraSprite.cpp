#include "engine/graphics/pictures/CameraSprite.h"

#include "engine/interface/Sprite.h"

COMPONENT(engine::CameraSprite, _camera);

namespace engine {

void CameraSprite::OnWake() {
    auto* sprite = Owner().Get<ui::Sprite>();
    if (!sprite) ThrowMissing("Sprite beside a CameraSprite");
    sprite->SetImage(_camera->Picture());
}

}  // namespace engine
