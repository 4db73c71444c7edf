#include "engine/interface/Element.h"

COMPONENT(ui::Element, _color);

namespace ui {

void Element::SetColor(const ui::Color& color) {
    if (std::exchange(_color, color) != color) engine::SceneObject::NoteChange();
}

void Element::SetColorBelow(engine::SceneObject& tree, const ui::Color& color) {
    if (auto* element = tree.Get<Element>()) element->_colorBelow = color;
    for (auto* child : tree.Children()) SetColorBelow(*child, color);
    engine::SceneObject::NoteChange();
}

static Rect Transformed(const glm::mat4& matrix, const glm::vec2& size) {
    Rect all{glm::vec2(INFINITY), glm::vec2(-INFINITY)};
    for (glm::vec2 corner : {glm::vec2(-1, -1), glm::vec2(1, -1), glm::vec2(-1, 1), glm::vec2(1, 1)}) {
        glm::vec2 point(matrix * glm::vec4(corner * size * .5f, 0, 1));
        all = {glm::min(all.min, point), glm::max(all.max, point)};
    }
    return all;
}

static void AddBounds(Rect& all, const engine::SceneObject& object, const glm::mat4& toSpace) {
    if (!object.IsActive() || object.IsBeingDestroyed()) return;
    if (auto* element = object.Get<Element>(); element && element->IsEnabled())
        all = all.With(Transformed(toSpace * object.ToWorld(), object.Size()));
    for (auto* child : object.Children()) AddBounds(all, *child, toSpace);
}

Rect BoundsOf(const engine::SceneObject& tree, const engine::SceneObject* in) {
    Rect all;
    AddBounds(all, tree, in ? glm::inverse(in->ToWorld()) : glm::mat4(1));
    return all;
}

Rect RectOf(const engine::SceneObject& object) { return Transformed(object.ToWorld(), object.Size()); }

}  // namespace ui
