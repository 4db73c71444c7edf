#include "engine/video/RenderTexture.h"

COMPONENT(engine::RenderTexture);

namespace engine {

void RenderTexture::SetPicture(ui::ImagePointer picture) {
    _picture = std::move(picture);
    SceneObject::NoteChange();
}

void RenderTexture::Draw(ui::Painter& painter) const {
    if (!_picture) return;
    const glm::vec2 scales = Owner().Size() / _picture->size;
    const float scale = std::min(scales.x, scales.y);
    painter.Draw(_picture, scale, {{0, 0}, _picture->size}, ui::Rect::Around({0, 0}, _picture->size * scale),
                 ui::Color());
}

}  // namespace engine
