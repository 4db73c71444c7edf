#include "engine/interface/Element.h"

COMPONENT(ui::Element, _color, _sortingOrder);

namespace ui {

void Element::SetColor(const ui::Color& color) {
    if (std::exchange(_color, color) != color) engine::SceneObject::NoteChange();
}

void Element::OverrideColor(const std::optional<ui::Color>& color) {
    if (std::exchange(_overrideColor, color) != color) engine::SceneObject::NoteChange();
}

void Element::SetAlpha(float alpha) {
    ui::Color color = Color();
    if (std::exchange(color.a, alpha) != alpha) SetColor(color);
}

void Element::SetSortingOrder(int order) {
    if (std::exchange(_sortingOrder, order) != order) engine::SceneObject::NoteChange();
}

void Element::SetColorBelow(engine::SceneObject& tree, const ui::Color& color) {
    if (auto* element = tree.Get<Element>()) element->_colorBelow = color;
    for (auto* child : tree.Children()) SetColorBelow(*child, color);
    engine::SceneObject::NoteChange();
}

static Rect Transformed(const glm::mat4& matrix, const Rect& rect) {
    Rect all{glm::vec2(INFINITY), glm::vec2(-INFINITY)};
    for (const glm::vec2& corner : {rect.min, rect.max, {rect.min.x, rect.max.y}, {rect.max.x, rect.min.y}}) {
        glm::vec2 point(matrix * glm::vec4(corner, 0, 1));
        all = {glm::min(all.min, point), glm::max(all.max, point)};
    }
    return all;
}

/// Only along x and y. Where these are flattened, all lies at the origin.
static glm::mat4 FlatInverse(const glm::mat4& matrix) {
    glm::mat2 plane(matrix);
    glm::mat2 back = glm::determinant(plane) == 0 ? glm::mat2(0) : glm::inverse(plane);
    glm::mat4 inverse(back);
    inverse[3] = {back * -glm::vec2(matrix[3]), 0, 1};
    return inverse;
}

/// Goes by the nearest object above both, so that a scale of 0 further up does no harm.
static glm::mat4 ToSpace(const engine::SceneObject& object, const engine::SceneObject* space) {
    if (!space) return object.ToWorld();
    glm::mat4 spaceToAbove(1);
    for (auto* above = space; above; above = above->Parent()) {
        glm::mat4 toAbove(1);
        auto* step = &object;
        for (; step && step != above; step = step->Parent()) toAbove = step->ToParent() * toAbove;
        if (step) return above == space ? toAbove : FlatInverse(spaceToAbove) * toAbove;
        spaceToAbove = above->ToParent() * spaceToAbove;
    }
    return FlatInverse(space->ToWorld()) * object.ToWorld();
}

static Rect Bounds(const engine::SceneObject& object, const glm::mat4& toSpace) {
    Rect all;
    if (!object.IsActive() || object.IsBeingDestroyed()) return all;
    if (auto* element = object.Get<Element>(); element && element->IsEnabled())
        all = Transformed(toSpace, element->Covered());
    for (auto* child : object.Children()) all = all.With(Bounds(*child, toSpace * child->ToParent()));
    return all;
}

Rect BoundsOf(const engine::SceneObject& tree, const engine::SceneObject* in) {
    return Bounds(tree, ToSpace(tree, in));
}

Rect RectOf(const engine::SceneObject& object, const engine::SceneObject* in) {
    return Transformed(ToSpace(object, in), Rect::Around({0, 0}, object.Size()));
}

}  // namespace ui
