/*
 * Builds the widgets of debug panels from draws on the shared DebugCanvas. The functions that take
 * a rectangle draw just there, while those that take a Column draw on its current row and return
 * the column for the next widget, so callers stack widgets by passing each result on. An action
 * runs in the middle of drawing, so widgets drawn after it in the same frame already see its
 * effects. The styles are static, so a font size stays set for all panels until the next
 * SetFontSize.
 */
#include "game/features/diagnostics/panels/DebugGui.h"

DebugGui::Column DebugGui::Column::NextRow() const {
    Column next = *this;
    // All four rectangles move together, so any kind of widget can follow any other in the column.
    for (DebugRect* rect : {&next.RowRect, &next.LButtonRect, &next.RButtonRect, &next.LabelRect}) rect->y += HeightRow;
    return next;
}

void DebugGui::Button(const DebugRect& rect, std::string_view text, const Action& action, bool isHide,
                      std::optional<ui::Color> color) {
    if (isHide) return;
    // Draw stands first in the condition so that a button without an action still appears; calling
    // an empty std::function would throw.
    if (DebugCanvas::Current().Draw(rect, text, StyleButton, color.value_or(DefaultColorButton)) && action) action();
}

void DebugGui::SelectButton(const DebugRect& rect, std::string_view text, bool isSelect, const Action& action,
                            bool isHide) {
    Button(rect, text, action, isHide, isSelect ? SelectColorButton : DefaultColorButton);
}

void DebugGui::Box(const DebugRect& rect, int count, std::string_view text) {
    // With ordinary alpha blending, a box of opacity .4 lets .6 of the scene through, and three of
    // them .6 * .6 * .6 = .216. One box is drawn even for a count of 0.
    for (int layer = 1; layer < count; ++layer) DebugCanvas::Current().Draw(rect, "", StyleBox, DefaultColor);
    DebugCanvas::Current().Draw(rect, text, StyleBox, DefaultColor);
}

DebugGui::Column DebugGui::CreateColumn(int index, const glm::vec2& origin, const glm::vec2& space,
                                        const glm::vec2& elementSize) {
    const float width = elementSize.x, height = elementSize.y;
    // Leaves one space before each column: with origin 50, space 20 and width 260, column 0 spans
    // 70 to 330 and column 1 starts at 350.
    const float x = origin.x + space.x * float(index + 1) + width * float(index), y = origin.y + space.y;
    return {.HeightRow = space.y + height,
            .RowRect = {x, y, width, height},
            .LButtonRect = {x, y, height, height},
            .RButtonRect = {x + width - height, y, height, height},
            .LabelRect = {x + height, y, width - 2 * height, height}};
}

DebugGui::Column DebugGui::Button(const Column& column, std::string_view text, const Action& action, bool isHide) {
    return SelectButton(column, text, false, action, isHide);
}

DebugGui::Column DebugGui::SelectButton(const Column& column, std::string_view text, bool isSelect,
                                        const Action& action, bool isHide) {
    SelectButton(column.RowRect, text, isSelect, action, isHide);
    return isHide ? column : column.NextRow();
}

DebugGui::Column DebugGui::Selector(const Column& column, std::string_view text, const Action& actionL,
                                    const Action& actionR, bool isHideLabel, bool isHideButton) {
    Button(column.LButtonRect, "<", actionL, isHideButton);
    Button(column.RButtonRect, ">", actionR, isHideButton);
    if (!isHideLabel) DebugCanvas::Current().Draw(column.LabelRect, text, StyleLabel, DefaultColor);
    // The row is given up only if label and buttons are both hidden; either one alone still
    // occupies it.
    return isHideLabel && isHideButton ? column : column.NextRow();
}
