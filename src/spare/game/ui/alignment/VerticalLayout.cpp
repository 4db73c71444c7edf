/*
 * Stacks the shown items into a column against a reference rectangle. Align adds up their heights
 * and derives the column's bottom edge from the chosen position; StackUp then places the items
 * from that edge upwards. Hidden items are skipped in both passes, so they leave no gap and the
 * total matches what is stacked.
 */
#include "game/ui/alignment/Aligning.h"
#include "game/ui/alignment/Layout.h"

namespace Novaru::Core::UI::Toolkit {

/// Lays objects out in a column, the first at the top.
class VerticalLayout : public Layout {
public:
    NAMED_ENUM_MEMBER(VerticalPositions, int, Top, Middle, Bottom)
    /// An object of the column, with its padding. The column is built bottom-up, so `paddingTop` lies under the object.
    struct VerticalAlignItem final : AlignItem {
        float paddingTop = 0, paddingBottom = 0;
    };

    void Align() override;
    void SnapTo(float position, engine::SceneObject& object) override;

private:
    float HeightOf(const VerticalAlignItem& item) const;
    void StackUp(float bottom);

    VerticalPositions _position = VerticalPositions::Top;
    std::vector<VerticalAlignItem> _objectsToAlign;
};

void VerticalLayout::Align() {
    // Without a reference object the items stay where they are.
    if (!_alignOn) return;
    ui::Rect reference = *Aligning::Begin(Owner(), _alignOn.Get(), Aligning::Y);
    float height = 0;
    for (const auto& item : _objectsToAlign)
        if (item.IsShown()) height += HeightOf(item);

    // Each case yields the column's bottom edge. For a reference from y = 0 to 100 and a column 40
    // high, that is 60 for Top, 30 for Middle and 0 for Bottom.
    switch (_position) {
        case VerticalPositions::Top: return StackUp(reference.max.y - height);
        case VerticalPositions::Middle: return StackUp(reference.Middle().y - height / 2);
        case VerticalPositions::Bottom: return StackUp(reference.min.y);
    }
}

void VerticalLayout::SnapTo(float position, engine::SceneObject& object) {
    // The distance is measured from the object's lower edge, so that edge, not the object's
    // origin, ends up at the given position.
    Aligning::Move(object, Aligning::Y, position - RectOf(object).min.y);
}

float VerticalLayout::HeightOf(const VerticalAlignItem& item) const {
    return item.paddingTop + RectOf(*item.objectToAlign).Size().y + item.paddingBottom;
}

void VerticalLayout::StackUp(float bottom) {
    // The list runs backwards because y grows upwards: the last item goes to the bottom and the
    // first ends up on top.
    for (const auto& item : _objectsToAlign | std::views::reverse) {
        if (!item.IsShown()) continue;
        SnapTo(bottom + item.paddingTop, *item.objectToAlign);
        // From a bottom of 30, an object 10 high with paddings 2 and 3 sits at 32, and the next
        // item starts at 45.
        bottom += HeightOf(item);
    }
}

}  // namespace Novaru::Core::UI::Toolkit

RECORD(Novaru::Core::UI::Toolkit::VerticalLayout::VerticalAlignItem, objectToAlign, paddingTop, paddingBottom);
COMPONENT(Novaru::Core::UI::Toolkit::VerticalLayout, _position, _objectsToAlign);
