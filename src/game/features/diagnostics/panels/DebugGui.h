#pragma once
#include "game/features/diagnostics/SignalColors.h"
#include "game/features/diagnostics/panels/DebugCanvas.h"

/// Immediate-mode widgets for debug panels, drawn again each frame. A button runs its action inside the drawing call.
class DebugGui {
public:
    using Action = std::function<void()>;

    /// The rectangles of a column's next row: one wide button, or a label between two square buttons.
    struct Column {
        Column NextRow() const;

        float HeightRow = 0;
        DebugRect RowRect, LButtonRect, RButtonRect, LabelRect;
    };

    static inline const ui::Color DefaultColor{1, 1, 1};
    static inline const ui::Color DefaultColorButton = SignalColors::YELLOW, SelectColorButton = SignalColors::GREEN;
    static inline DebugCanvas::Style StyleButton{.back{1, 1, 1}, .text{0, 0, 0}, .isButton = true};
    static inline DebugCanvas::Style StyleLabel{.back{0, 0, 0, 0}};
    static inline DebugCanvas::Style StyleBox{.back{0, 0, 0, .4f}, .align = engine::Align::Upper};

    static void SetFontSize(int size) { StyleButton.fontSize = StyleLabel.fontSize = StyleBox.fontSize = size; }

    static void Button(const DebugRect& rect, std::string_view text, const Action& action, bool isHide = false,
                       std::optional<ui::Color> color = {});
    static void SelectButton(const DebugRect& rect, std::string_view text, bool isSelect, const Action& action,
                             bool isHide = false);
    /// Draws `count` boxes on top of each other, with the text on the topmost.
    static void Box(const DebugRect& rect, int count, std::string_view text);

    // Each of these returns the column advanced to its next row; a hidden widget takes no row.
    static Column CreateColumn(int index, const glm::vec2& origin, const glm::vec2& space,
                               const glm::vec2& elementSize);
    static Column Button(const Column& column, std::string_view text, const Action& action, bool isHide = false);
    static Column SelectButton(const Column& column, std::string_view text, bool isSelect, const Action& action,
                               bool isHide = false);
    static Column Selector(const Column& column, std::string_view text, const Action& actionL, const Action& actionR,
                           bool isHideLabel = false, bool isHideButton = false);
};
