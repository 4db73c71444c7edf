/*
 * Places items in a row by counting the shown items before each one. PlaceNew handles a single
 * appended item from a remembered count, while ItemsReposition lays out the whole list and forgets
 * that count. Both use Behind for the position, which assumes that the shown items before an item
 * are as wide as it is.
 */
#include "game/ui/lists/HorizontalScrollableItemsBehaviour.h"

COMPONENT(HorizontalScrollableItemsBehaviour);

static bool IsShown(const engine::Ref<ScrollableItem>& item) { return item && item->Owner().IsActive(); }

glm::vec3 HorizontalScrollableItemsBehaviour::GetPos(int index, const glm::vec2& itemSize) const {
    return Behind(ShownBefore(index), itemSize);
}

/// Continues the previous item's count if possible, since counting the whole row for each new item is slow in long
/// lists.
void HorizontalScrollableItemsBehaviour::PlaceNew(ScrollableItem& item) {
    // The remembered count is usable only if the newest item is still last in the list and shown;
    // otherwise the row is counted again.
    bool followsNewest = IsShown(_newest) && !Items().empty() && Items().back() == _newest;
    _shownBeforeNewest = followsNewest ? _shownBeforeNewest + 1 : ShownBefore(int(Items().size()));
    _newest = &item;
    item.SetPosition(Behind(_shownBeforeNewest, item.Size()));
}

int HorizontalScrollableItemsBehaviour::ShownBefore(int index) const {
    return int(std::ranges::count_if(Items() | std::views::take(std::max(index, 0)), IsShown));
}

glm::vec3 HorizontalScrollableItemsBehaviour::Behind(int shownItems, const glm::vec2& itemSize) const {
    // With a width of 100, a padding of 10, an offset of 5 and two shown items before it, the
    // centre is at 50 + 10 + 2 * 105 = 270.
    return {itemSize.x * .5f + LeftPadding() + float(shownItems) * (itemSize.x + HorizontalOffset()), -TopPagging(), 0};
}

void HorizontalScrollableItemsBehaviour::ItemsReposition() {
    // Items may have been shown or hidden since the count was taken, so the next PlaceNew must
    // count anew.
    _newest = nullptr;
    int shownItems = 0;
    for (const auto& item : Items()) {
        // A hidden item gets the place of the next shown one, as it doesn't raise the count.
        if (item) item->SetPosition(Behind(shownItems, item->Size()));
        if (IsShown(item)) ++shownItems;
    }
    UpdateContentLength();
}

void HorizontalScrollableItemsBehaviour::UpdateContentLength() {
    ui::ScrollArea* area = ScrollableArea();
    if (!area) return;
    float length = LeftPadding();
    for (const auto& item : Items())
        if (IsShown(item)) length += item->Size().x + HorizontalOffset();
    area->SetContentLength(length);
}
