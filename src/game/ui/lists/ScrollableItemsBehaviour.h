#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/lists/ItemsPanel.h"

/// Says where the items of a panel lie, and how long that makes the content of its scroll area.
class ScrollableItemsBehaviour : public engine::Component {
public:
    virtual void ItemsReposition() = 0;
    virtual void UpdateContentLength() = 0;
    /// Of the item's middle.
    virtual glm::vec3 GetPos(int index, const glm::vec2& itemSize) const = 0;
    /// Places an item that is about to join the end of the panel's list.
    virtual void PlaceNew(ScrollableItem& item) { item.SetPosition(GetPos(int(Items().size()), item.Size())); }

    /// Shows or hides an item, and places all anew.
    void SetActiveBankLot(int index, bool active);
    void SetActiveBankLot(engine::SceneObject& item, bool active);

    /// Unless another is set, that of its own object; none if there is none.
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
