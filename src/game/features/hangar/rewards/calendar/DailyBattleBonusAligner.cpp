/*
 * Places the calendar's cells in rows and columns and controls the length and position of the
 * scroll area. Initialize must come first, because it measures a cell and counts the rows that the
 * other methods calculate with. Cells are then added one by one with AlignItem and removed
 * together.
 */
#include "game/features/hangar/rewards/calendar/DailyBattleBonusAligner.h"

#include "engine/interface/controls/ScrollArea.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusItem.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(Novaru::SubCore::DailyBattleBonus::DailyBattleBonusAligner, _scrollArea, _columnsCount, _leftPadding,
          _topPadding, _bottomPadding, _extraBottomPadding, _horizontalOffset, _verticalOffset);

namespace Novaru::SubCore::DailyBattleBonus {

void DailyBattleBonusAligner::Initialize(const engine::Template& itemPrefab, int itemsCount) {
    engine::SceneObject& sample = itemPrefab.CopyTo(Content());  // a template has no size until it is made
    const glm::vec2 size = sample.Get<DailyBattleBonusItem>()->ItemSize();
    sample.DestroyNow();
    _itemSizeWithOffset = size + glm::vec2(_horizontalOffset, _verticalOffset);
    _itemHalfSize = size / 2.f;
    _itemsCount = itemsCount;
    // Rounds up, so a last row that is only partly filled counts: 30 items in 7 columns give 36 /
    // 7 = 5 rows.
    _rowsCount = (itemsCount + Columns() - 1) / Columns();
}

engine::SceneObject& DailyBattleBonusAligner::Content() const { return _scrollArea->Content(); }

void DailyBattleBonusAligner::AlignItem(DailyBattleBonusItem& item) {
    _bonusItems.emplace_back(&item);
    item.Owner().SetPosition(GetPositionByIndex(item.DayIndex()));
}

void DailyBattleBonusAligner::DestroyAllItems() {
    // The list is emptied before the cells are destroyed, and cells that are already gone are
    // skipped.
    for (const auto& item : std::exchange(_bonusItems, {}))
        if (item) item->Owner().DestroyNow();
    UpdateContentLength();
}

void DailyBattleBonusAligner::UpdateContentLength(float extraBottomPadding) {
    _scrollArea->SetContentLength(_topPadding + _itemSizeWithOffset.y * float(_rowsCount) + _bottomPadding +
                                  extraBottomPadding);
}

void DailyBattleBonusAligner::ChangePaddingForContent(bool hasIndent) {
    UpdateContentLength(hasIndent ? _extraBottomPadding : 0);
    // Day 0 scrolls to the first cell, like day 1. The length is set before the scrolling.
    ScrollToItem(std::max(_profileInfo->dailyBonusDay, 1) - 1);
}

void DailyBattleBonusAligner::ScrollToItem(int index) {
    // The outer limit of 0 also covers an empty calendar, where _itemsCount - 1 is -1.
    _scrollArea->SetValue(GetItemScrollProgressByIndex(std::max(std::min(index, _itemsCount - 1), 0)));
}

glm::vec3 DailyBattleBonusAligner::GetPositionByIndex(int index) const {
    // The position is the cell's centre, and y grows downwards as a negative number. With 7
    // columns, a pitch of 120 and a half width of 50, index 9 is in column 2 and row 1, so x is
    // the left padding + 50 + 240.
    const glm::vec2 offset = _itemHalfSize + _itemSizeWithOffset * glm::vec2(GetItemColAndRowByIndex(index));
    return {_leftPadding + offset.x, -(_topPadding + offset.y), 0};
}

float DailyBattleBonusAligner::GetItemScrollProgressByIndex(int index) const {
    // The first row gives 0 and the last 1: in 5 rows, row 2 gives 0.5. A single row would divide
    // by 0.
    return _rowsCount > 1 ? float(GetItemColAndRowByIndex(index).y) / float(_rowsCount - 1) : 0;
}

}  // namespace Novaru::SubCore::DailyBattleBonus
