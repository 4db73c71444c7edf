/*
 * Computes grid cells from the index alone, so showing or hiding an item moves no other, and sums
 * the row heights for the scroll area.
 */
#include "game/ui/lists/VerticalScrollableItemsBehaviour.h"

COMPONENT(VerticalScrollableItemsBehaviour, _cols);

glm::vec3 VerticalScrollableItemsBehaviour::GetPos(int index, const glm::vec2& itemSize) const {
    // With three columns, index 7 falls in column 1 of row 2, counted from zero.
    glm::vec2 cell(index % Columns(), index / Columns());
    glm::vec2 step = itemSize + glm::vec2(HorizontalOffset(), VerticalOffset());
    glm::vec2 at = glm::vec2(LeftPadding(), TopPagging()) + itemSize * .5f + cell * step;
    return {at.x, -at.y, 0};
}

void VerticalScrollableItemsBehaviour::UpdateContentLength() {
    ui::ScrollArea* area = ScrollableArea();
    if (!area) return;
    float length = 0;
    // Steps from row to row; the first item stands for the height of its row.
    for (std::size_t index = 0; index < Items().size(); index += std::size_t(Columns()))
        if (const auto& item = Items()[index]) length += item->Size().y + VerticalOffset();
    area->SetContentLength(length);
}
