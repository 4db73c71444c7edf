/*
 * Changes an item's visibility and starts a new layout only if it really changed.
 */
#include "game/ui/lists/ScrollableItemsBehaviour.h"

COMPONENT(ScrollableItemsBehaviour, _itemsPanel, _leftPadding, _topPadding, _horizontalOffset, _verticalOffset,
          _scrollableArea);

void ScrollableItemsBehaviour::SetActiveBankLot(int index, bool active) {
    // An empty list is ignored, but in a filled one an index out of range makes at() throw.
    if (!Items().empty()) SetActiveBankLot(Items().at(std::size_t(index))->Owner(), active);
}

void ScrollableItemsBehaviour::SetActiveBankLot(engine::SceneObject& item, bool active) {
    if (item.IsActive() == active) return;
    item.SetActive(active);
    ItemsReposition();
}
