#pragma once
#include "game/features/hangar/offers/page/ISpecialOffersPagePrefab.h"

namespace ui {
class ScrollArea;
}

namespace Novaru::SubCore::SpecialOffers {

/// Fills the strip column by column from its upper left corner. A separator begins a new screen.
class SpecialOffersAligner : public engine::Component {
public:
    void ResetAligner();
    /// Places the next element.
    void AlignFrame(ISpecialOffersPagePrefab& element);
    /// Sets the strip's length so that it ends behind the last element.
    void SetContentLength();

private:
    void AccumulateCategoryLength(ISpecialOffersPagePrefab& element, bool isNewColumn, bool isNewCategory);
    void AddBiasForItemsAlignment();

    engine::Ref<ui::ScrollArea> _scrollArea;
    float _leftPadding = 0, _rightPadding = 0, _topPadding = 0, _bottomPadding = 0;
    float _horizontalOffset = 0, _verticalOffset = 0, _contentHeight = 0;
    bool _alignItemsByCenter = false;

    std::vector<engine::Ref<ISpecialOffersPagePrefab>> _categorizedFrames;  // of the group being laid out
    glm::vec2 _accumulatedPosition{0};  // the column's left edge, and the lower edge of its last element
    float _accumulatedCategoryLength = 0, _maxItemWidthInLastColumn = 0;
    int _currentFramesCount = 0;
};

}  // namespace Novaru::SubCore::SpecialOffers
