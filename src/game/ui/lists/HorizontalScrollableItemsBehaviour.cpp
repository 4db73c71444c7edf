#include "game/ui/lists/HorizontalScrollableItemsBehaviour.h"

COMPONENT(HorizontalScrollableItemsBehaviour);

static bool IsShown(const engine::Ref<ScrollableItem>& item) { return item && item->Owner().IsActive(); }

glm::vec3 HorizontalScrollableItemsBehaviour::GetPos(int index, const glm::vec2& itemSize) const {
    return Behind(int(std::ranges::count_if(Items() | std::views::take(std::max(index, 0)), IsShown)), itemSize);
}

glm::vec3 HorizontalScrollableItemsBehaviour::Behind(int shownItems, const glm::vec2& itemSize) const {
    return {itemSize.x * .5f + LeftPadding() + float(shownItems) * (itemSize.x + HorizontalOffset()), -TopPagging(), 0};
}

void HorizontalScrollableItemsBehaviour::ItemsReposition() {
    int shownItems = 0;
    for (const auto& item : Items()) {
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
