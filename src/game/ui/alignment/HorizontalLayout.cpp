/*
 * Places the shown objects of a list side by side against a reference rectangle. Align adds up
 * their padded widths, from which it finds the starting edge or the gap, and then each object is
 * snapped into its slot. Hidden objects take up neither width nor a gap.
 */
#include "game/ui/alignment/HorizontalLayout.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/ui/alignment/Aligning.h"

RECORD(Novaru::Core::UI::Toolkit::HorizontalLayout::HorizontalAlignItem, objectToAlign, paddingLeft, paddingRight);
COMPONENT(Novaru::Core::UI::Toolkit::HorizontalLayout, _position, _objectsToAlign, _onHangarTickAlign);

using Novaru::Global::Messages::HangarTimerTickMessage;

namespace Novaru::Core::UI::Toolkit {

void HorizontalLayout::OnWake() {
    // The base class comes first, as it subscribes to resizing and logs a missing broker; this
    // class then just does without ticks.
    Layout::OnWake();
    if (!_messageBrokerGlobal) return;
    _messageBrokerGlobal->Receive<HangarTimerTickMessage>().Subscribe(
        engine::On<&HorizontalLayout::OnHangarTick>(this));
}

void HorizontalLayout::OnHangarTick() {
    if (_onHangarTickAlign) Align();
}

void HorizontalLayout::Align() {
    auto reference = Aligning::Begin(Owner(), _alignOn.Get(), Aligning::X);
    if (!reference) return;
    float width = 0;
    for (const auto& item : _objectsToAlign)
        if (item.IsShown()) width += WidthOf(item);

    switch (_position) {
        case HorizontalPositions::Left: return LineUp(reference->min.x);
        // In a reference from 0 to 100, a row 40 wide starts at 30 here and at 60 for Right.
        case HorizontalPositions::Center: return LineUp(reference->Middle().x - width / 2);
        case HorizontalPositions::Right: return LineUp(reference->max.x - width);
        case HorizontalPositions::Width: return Spread(*reference, width);
    }
}

void HorizontalLayout::SnapTo(float position, engine::SceneObject& object) {
    // Shifting by the distance between the edges works wherever the object's own origin lies
    // within it.
    Aligning::Move(object, Aligning::X, position - RectOf(object).min.x);
}

float HorizontalLayout::WidthOf(const HorizontalAlignItem& item) const {
    return item.paddingLeft + RectOf(*item.objectToAlign).Size().x + item.paddingRight;
}

void HorizontalLayout::LineUp(float left) {
    for (const auto& item : _objectsToAlign) {
        if (!item.IsShown()) continue;
        SnapTo(left + item.paddingLeft, *item.objectToAlign);
        left += WidthOf(item);
    }
}

void HorizontalLayout::Spread(const ui::Rect& reference, float width) {
    // One shown object leaves no gap and none at all gives -1, so both skip the division.
    auto gaps = std::ranges::count_if(_objectsToAlign, &AlignItem::IsShown) - 1;
    // Widths of 20, 30 and 20 in 100 leave 30 for two gaps of 15. The left edges become 80, 35 and
    // 0, with the first item rightmost. A row wider than the reference gets a negative gap, so its
    // slots overlap.
    float gap = gaps > 0 ? (reference.Size().x - width) / float(gaps) : 0, right = reference.max.x;
    for (const auto& item : _objectsToAlign) {
        if (!item.IsShown()) continue;
        float left = right - WidthOf(item);
        SnapTo(left + item.paddingLeft, *item.objectToAlign);
        right = left - gap;
    }
}

}  // namespace Novaru::Core::UI::Toolkit
