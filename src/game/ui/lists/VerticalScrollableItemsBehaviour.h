#pragma once
#include "game/ui/lists/ScrollableItemsBehaviour.h"

/// A grid that grows downwards, in which hidden items keep their cells.
class VerticalScrollableItemsBehaviour : public ScrollableItemsBehaviour {
public:
    void ItemsReposition() override {}
    void UpdateContentLength() override;
    glm::vec3 GetPos(int index, const glm::vec2& itemSize) const override;

private:
    int Columns() const { return std::max(_cols, 1); }

    int _cols = 1;
};
