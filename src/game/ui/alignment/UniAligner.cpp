/*
 * Aligns a row or a column with the same arithmetic, by treating both as spans that grow in the
 * direction of the items. Align measures the visible items, announces their total length, finds
 * the start and moves a cursor from item to item. The vertical axis is flipped when measuring and
 * flipped back when moving.
 */
#include "game/ui/alignment/UniAligner.h"

#include "game/common/logging/Log.h"
#include "game/ui/alignment/Aligning.h"

RECORD(Novaru::Core::UI::Toolkit::UniAligner::UniAlignerItem, objectToAlign, paddingBefore, paddingAfter);
COMPONENT(Novaru::Core::UI::Toolkit::UniAligner, _alignOn, _position, _isVertical, _objectsToAlign);

namespace Novaru::Core::UI::Toolkit {

void UniAligner::Align() {
    int axis = _isVertical ? Aligning::Y : Aligning::X;
    if (!Aligning::Begin(Owner(), _alignOn.Get(), axis)) return;
    // The items are copied along with their lengths, so a listener of the event below may change
    // the list without disturbing this pass.
    std::vector<Measured> items = Measure();
    float length = 0;
    for (const auto& [item, span] : items) length += item.paddingBefore + span.length + item.paddingAfter;
    ContentLengthCalculated.Raise(length);

    Span reference = Along(ui::RectOf(*_alignOn, &Owner()));  // measured after the event, whose listeners may resize it
    // The gap divides by the count less one, so it takes at least two items. Lengths of 20 and 30
    // in 100 leave a gap of 50, and the items begin at 0 and 70.
    bool isSpread = _position == Positions::Width && items.size() > 1;
    float gap = isSpread ? (reference.length - length) / float(items.size() - 1) : 0;
    float cursor = Start(reference, items, length);
    for (const auto& [item, span] : items) {
        float by = cursor + item.paddingBefore - Along(ui::RectOf(*item.objectToAlign, &Owner())).begin;
        // Spans in a column grow downwards but positions grow upwards, hence the change of sign.
        Aligning::Move(*item.objectToAlign, axis, _isVertical ? -by : by);
        cursor += gap + item.paddingBefore + span.length + item.paddingAfter;
    }
}

UniAligner::Span UniAligner::Along(const ui::Rect& rect) const {
    // Negating the top edge makes it the beginning: a rectangle from -50 to 50 in y becomes a span
    // that begins at -50 with length 100.
    return _isVertical ? Span{-rect.max.y, rect.Size().y} : Span{rect.min.x, rect.Size().x};
}

std::vector<UniAligner::Measured> UniAligner::Measure() const {
    std::vector<Measured> items;
    for (const UniAlignerItem& item : _objectsToAlign) {
        // Unlike a check of the object's own state, this also leaves out objects under an inactive
        // parent.
        if (!item.objectToAlign || !item.objectToAlign->IsActiveInScene()) continue;
        Span span = Along(ui::RectOf(*item.objectToAlign, &Owner()));
        // An item without extent is dropped together with its paddings, so it leaves no hole and
        // adds no gap.
        if (span.length > 0) items.push_back({item, span});
    }
    return items;
}

float UniAligner::Start(const Span& reference, const std::vector<Measured>& items, float length) const {
    if (_position == Positions::Center) return reference.begin + (reference.length - length) / 2;
    if (_position == Positions::Right) return reference.begin + reference.length - length;
    if (_position == Positions::Width && items.size() == 1)
        return reference.begin + (reference.length - items[0].span.length) / 2;
    return reference.begin;
}

void UniAligner::AddItem(ui::Element* renderer, float paddingBefore, float paddingAfter, int position) {
    if (!renderer) return Analysis::Log::Error("Cant add item to UniAligner! Renderer is NULL.");
    AddItem(&renderer->Owner(), paddingBefore, paddingAfter, position);
}

void UniAligner::AddItem(engine::SceneObject* layout, float paddingBefore, float paddingAfter, int position) {
    if (!layout) return Analysis::Log::Error("Cant add item to UniAligner! _layout is NULL.");
    auto count = int(_objectsToAlign.size());
    // AT_THE_END must be tested before clamping, which would turn -1 into 0. With three items, -1
    // and 7 both append at 3, while -5 inserts at 0.
    int index = position == AT_THE_END ? count : std::clamp(position, 0, count);
    UniAlignerItem& item = *_objectsToAlign.emplace(_objectsToAlign.begin() + index);
    item.objectToAlign = layout;
    item.paddingBefore = paddingBefore;
    item.paddingAfter = paddingAfter;
    AddPanelButtonSubscription(*layout);
}

// Hidden and empty items are listed too, in list order, unlike in Measure.
std::vector<engine::Ref<engine::SceneObject>> UniAligner::GetItemsList() const {
    std::vector<engine::Ref<engine::SceneObject>> objects;
    objects.reserve(_objectsToAlign.size());
    for (const UniAlignerItem& item : _objectsToAlign) objects.emplace_back(item.GetSceneObject());
    return objects;
}

}  // namespace Novaru::Core::UI::Toolkit
