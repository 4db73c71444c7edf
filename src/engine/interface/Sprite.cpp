#include "engine/interface/Sprite.h"

COMPONENT(ui::Sprite, _image, _border, _tiled, _colorByName, _shown);

namespace ui {

void Sprite::OnInjected() {
    if (_image && Owner().Size() == glm::vec2(0)) Owner().SetSize(_image->size);
}

void Sprite::SetImage(ImagePointer image) {
    if (image == _image) return;
    auto old = std::exchange(_image, std::move(image));
    if (_image && Owner().Size() == (old ? old->size : glm::vec2(0))) Owner().SetSize(_image->size);
    engine::SceneObject::NoteChange();
}

void Sprite::SetImage(std::string_view name) {
    auto image = ui::Image::Named(name);
    if (!image) throw std::runtime_error(fmt::format("there is no image {}", name));
    SetImage(std::move(image));
}

void Sprite::SetShown(const Rect& part) {
    _shown = {part.min, part.max};
    engine::SceneObject::NoteChange();
}

/// Pictures stay as they are.
Color Sprite::ColorBelow() const {
    ui::Color color;
    if (_image && (_image->IsPicture() || (_colorByName && ReadText(color, _image->name)))) return color;
    return Element::ColorBelow();
}

Rect Sprite::Covered() const {
    Rect whole = Element::Covered(), shown = Shown();
    return whole.Common({whole.min + whole.Size() * shown.min, whole.min + whole.Size() * shown.max});
}

void Sprite::Draw(Painter& painter) const {
    if (!_image) return;
    ui::Color color = Color();
    glm::vec2 size = Owner().Size(), border = Border(), whole = _image->size;
    Rect place = Rect::Around({0, 0}, size), shown = Covered();
    auto draw = [&](float scale, const Rect& part, const Rect& at) {
        Rect seen = at.Common(shown);
        if (seen.IsEmpty()) return;
        glm::vec2 perUnit = part.Size() / at.Size();
        painter.Draw(_image, scale,
                     {part.min + (seen.min - at.min) * perUnit, part.max + (seen.max - at.max) * perUnit}, seen, color);
    };
    if (_tiled) {
        for (float y = place.min.y; y < place.max.y; y += whole.y)
            for (float x = place.min.x; x < place.max.x; x += whole.x) {
                Rect at = Rect{{x, y}, glm::vec2(x, y) + whole}.Common(place);
                draw(1, {{0, 0}, at.Size()}, at);
            }
    } else if (border == glm::vec2(0)) {
        draw(size.x / whole.x, {{0, 0}, whole}, place);
    } else if (border * 2.f == whole) {
        draw(1, {border, border}, place);  // it has only one colour
    } else {
        border = glm::min(border, size * .5f);
        const float FROM_X[] = {0, border.x, whole.x - border.x, whole.x};
        const float FROM_Y[] = {0, border.y, whole.y - border.y, whole.y};
        const float TO_X[] = {place.min.x, place.min.x + border.x, place.max.x - border.x, place.max.x};
        const float TO_Y[] = {place.min.y, place.min.y + border.y, place.max.y - border.y, place.max.y};
        for (int y = 0; y < 3; ++y)
            for (int x = 0; x < 3; ++x)
                draw(1, {{FROM_X[x], FROM_Y[y]}, {FROM_X[x + 1], FROM_Y[y + 1]}},
                     {{TO_X[x], TO_Y[y]}, {TO_X[x + 1], TO_Y[y + 1]}});
    }
}

}  // namespace ui
