#include "game/composition/steps/Tapping.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"

using engine::SceneObject;

namespace steps {

namespace {
constexpr int FINGER = 0;

ui::Interface& CurrentInterface() { return engine::Runtime::Current().services.Get<ui::Interface>(); }

bool IsAtOrBelow(const SceneObject* object, const SceneObject& top) {
    while (object && object != &top) object = object->Parent();
    return object;
}

/// The control that a tap on the object is meant for: its own, else the first inside it, else the one it lies on.
const ui::TouchItem* ControlOf(const SceneObject& object) {
    const ui::TouchItem* control = object.GetBelow<ui::TouchItem>();
    if (!control) control = object.GetAbove<ui::TouchItem>();
    return control && control->IsEnabled() && !dynamic_cast<const ui::ScrollArea*>(control) ? control : nullptr;
}

/// A point of the object where a finger would meet a wanted control: the middle, else one nearer to an edge.
std::optional<glm::vec2> FindPoint(const SceneObject& object,
                                   const std::function<bool(const ui::TouchItem&)>& isWanted) {
    const ui::Rect rect = ui::RectOf(object);
    for (float y : {0.f, .4f, -.4f})
        for (float x : {0.f, .4f, -.4f}) {
            glm::vec2 point = rect.Middle() + rect.Size() * glm::vec2(x, y);
            if (const ui::TouchItem* hit = CurrentInterface().Find(point); hit && isWanted(*hit)) return point;
        }
    return std::nullopt;
}

std::optional<glm::vec2> UncoveredPoint(const SceneObject& object, const ui::TouchItem& control) {
    return FindPoint(object, [&](const ui::TouchItem& hit) { return &hit == &control; });
}

/// How far the object's middle lies beyond the list's edges, in the list's units.
glm::vec2 Overhang(const SceneObject& object, const ui::ScrollArea& list) {
    const glm::vec2 middle = ui::RectOf(object, &list.Owner()).Middle(), half = list.Owner().Size() * .5f;
    return glm::max(glm::abs(middle) - half, 0.f);
}

/// The list that has to scroll before the object shows. None if there is none, or if that list is covered itself. The
/// drawer is no such list: it cuts nothing off, and its buttons are only there once it is open.
ui::ScrollArea* ListThatHides(const SceneObject& object) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
        auto* list = above->Get<ui::ScrollArea>();
        if (!list || !list->Owner().Place().clips || list->ContentLength() <= list->VisibleLength() ||
            Overhang(object, *list) == glm::vec2(0))
            continue;
        if (FindPoint(*above, [&](const ui::TouchItem& hit) { return IsAtOrBelow(&hit.Owner(), *above); })) return list;
    }
    return nullptr;
}

void ScrollIntoView(const SceneObject& object, ui::ScrollArea& list) {
    const glm::vec2 middle = ui::RectOf(object, &list.Owner()).Middle(), overhang = Overhang(object, list);
    const float distance = overhang.y > overhang.x ? -middle.y : middle.x;
    list.GlideTo(list.Value() + distance / (list.ContentLength() - list.VisibleLength()), 0);
}

/// Whether it is as large as the screen, such as a dimmed background that only blocks taps on what lies behind it.
bool IsBackdrop(const SceneObject& object) {
    return glm::all(glm::greaterThanEqual(ui::RectOf(object).Size() + 1.f, CurrentInterface().Size()));
}

std::vector<SceneObject*> ShownObjects() {
    std::vector<SceneObject*> objects;
    if (!CurrentInterface().IsEnabled()) return objects;
    for (const ui::Seen& seen : CurrentInterface().WhatIsSeen())
        if (seen.alpha > 0) objects.push_back(seen.object);
    return objects;
}
}  // namespace

bool TryToTap(std::string_view name) {
    for (const SceneObject* object : ShownObjects()) {
        const ui::TouchItem* control = object->Name() == name ? ControlOf(*object) : nullptr;
        if (!control) continue;
        if (ui::ScrollArea* list = ListThatHides(*object)) return ScrollIntoView(*object, *list), false;
        const std::optional<glm::vec2> point = UncoveredPoint(*object, *control);
        if (!point) continue;
        if (!CurrentInterface().IsMeant(*control, ui::Hand::NextPress(), point)) return false;
        for (auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended})
            engine::Input::Current().ReportFinger(FINGER, phase, engine::Screen::Current().ToPixels(*point));
        return true;
    }
    return false;
}

std::vector<std::string> TappableNames() {
    std::vector<std::string> names;
    for (const SceneObject* object : ShownObjects()) {
        const ui::TouchItem* control = object->Get<ui::TouchItem>() ? ControlOf(*object) : nullptr;
        if (control && !IsBackdrop(*object) && (UncoveredPoint(*object, *control) || ListThatHides(*object)))
            names.push_back(object->Name());
    }
    return names;
}

}  // namespace steps
