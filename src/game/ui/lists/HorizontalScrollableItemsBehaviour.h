#pragma once
#include "game/ui/lists/ScrollableItemsBehaviour.h"

/// Lays a panel's items out in one row, in which hidden items take no space.
class HorizontalScrollableItemsBehaviour : public ScrollableItemsBehaviour {
public:
    void ItemsReposition() override;
    void UpdateContentLength() override;
    glm::vec3 GetPos(int index, const glm::vec2& itemSize) const override;
    void PlaceNew(ScrollableItem& item) override;

private:
    int ShownBefore(int index) const;
    glm::vec3 Behind(int shownItems, const glm::vec2& itemSize) const;

    engine::Ref<ScrollableItem> _newest;  // the last item placed since the last full layout
    int _shownBeforeNewest = 0;
};
