#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/lists/ItemsPanel.h"

/// The layout strategy of an items panel: computes the items' positions and the scroll area's content length.
class ScrollableItemsBehaviour : public engine::Component {
public:
    virtual void ItemsReposition() = 0;
    virtual void UpdateContentLength() = 0;
    /// The position of the centre of the item at this index.
    virtual glm::vec3 GetPos(int index, const glm::vec2& itemSize) const = 0;
    /// Places an item that is about to join the end of the panel's list.
    virtual void PlaceNew(ScrollableItem& item) { item.SetPosition(GetPos(int(Items().size()), item.Size())); }

    /// Shows or hides an item, and lays all the items out again.
    void SetActiveBankLot(int index, bool active);
    void SetActiveBankLot(engine::SceneObject& item, bool active);

    /// The scroll area that was set, otherwise the one on this object; null if there is neither.
    ui::ScrollArea* ScrollableArea() const {
        return _scrollableArea ? _scrollableArea.Get() : Owner().Get<ui::ScrollArea>();
    }
    float LeftPadding() const { return _leftPadding; }
    float TopPagging() const { return _topPadding; }
    float HorizontalOffset() const { return _horizontalOffset; }
    float VerticalOffset() const { return _verticalOffset; }

protected:
    const std::vector<engine::Ref<ScrollableItem>>& Items() const { return _itemsPanel->ScrollableItems; }

private:
    engine::Ref<ItemsPanel> _itemsPanel;
    float _leftPadding = 0, _topPadding = 0, _horizontalOffset = 0, _verticalOffset = 0;
    engine::OptionalRef<ui::ScrollArea> _scrollableArea;
};
