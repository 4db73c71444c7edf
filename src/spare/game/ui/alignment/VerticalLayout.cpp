#include "game/ui/alignment/VerticalLayout.h"

#include "game/ui/alignment/Aligning.h"

RECORD(Novaru::Core::UI::Toolkit::VerticalLayout::VerticalAlignItem, objectToAlign, paddingTop, paddingBottom);
COMPONENT(Novaru::Core::UI::Toolkit::VerticalLayout, _position, _objectsToAlign);

namespace Novaru::Core::UI::Toolkit {

void VerticalLayout::Align() {
    if (!_alignOn) return;
    ui::Rect reference = *Aligning::Begin(Owner(), _alignOn.Get(), Aligning::Y);
    float height = 0;
    for (const auto& item : _objectsToAlign)
        if (item.IsShown()) height += HeightOf(item);

    switch (_position) {
        case VerticalPositions::Top: return StackUp(reference.max.y - height);
        case VerticalPositions::Middle: return StackUp(reference.Middle().y - height / 2);
        case VerticalPositions::Bottom: return StackUp(reference.min.y);
    }
}

void VerticalLayout::SnapTo(float position, engine::SceneObject& object) {
    Aligning::Move(object, Aligning::Y, position - RectOf(object).min.y);
}

float VerticalLayout::HeightOf(const VerticalAlignItem& item) const {
    return item.paddingTop + RectOf(*item.objectToAlign).Size().y + item.paddingBottom;
}

void VerticalLayout::StackUp(float bottom) {
    for (const auto& item : _objectsToAlign | std::views::reverse) {
        if (!item.IsShown()) continue;
        SnapTo(bottom + item.paddingTop, *item.objectToAlign);
        bottom += HeightOf(item);
    }
}

}  // namespace Novaru::Core::UI::Toolkit
