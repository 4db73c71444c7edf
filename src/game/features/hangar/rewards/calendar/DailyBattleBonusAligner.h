#pragma once
#include "engine/Engine.h"

class ProfileInfo;
namespace ui {
class ScrollArea;
}

namespace Novaru::SubCore::DailyBattleBonus {

class DailyBattleBonusItem;

/// Lays the calendar's cells out in a grid that scrolls vertically.
class DailyBattleBonusAligner : public engine::Component {
public:
    void Initialize(const engine::Template& itemPrefab, int itemsCount);
    engine::SceneObject& Content() const;

    /// Puts the cell at the place of its day.
    void AlignItem(DailyBattleBonusItem& item);
    void DestroyAllItems();
    void UpdateContentLength(float extraBottomPadding = 0);
    /// Adds or removes extra padding below the grid, and scrolls to the current day.
    void ChangePaddingForContent(bool hasIndent);
    void ScrollToItem(int index);

    glm::ivec2 GetItemColAndRowByIndex(int index) const { return {index % Columns(), index / Columns()}; }
    glm::vec3 GetPositionByIndex(int index) const;
    float GetItemScrollProgressByIndex(int index) const;

private:
    int Columns() const { return std::max(_columnsCount, 1); }

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::ScrollArea> _scrollArea;
    int _columnsCount = 1;
    float _leftPadding = 0, _topPadding = 0, _bottomPadding = 0, _extraBottomPadding = 0;
    float _horizontalOffset = 0, _verticalOffset = 0;

    std::vector<engine::Ref<DailyBattleBonusItem>> _bonusItems;
    glm::vec2 _itemSizeWithOffset{0}, _itemHalfSize{0};
    int _itemsCount = 0, _rowsCount = 0;
};

}  // namespace Novaru::SubCore::DailyBattleBonus
