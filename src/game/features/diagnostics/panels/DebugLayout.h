#pragma once
#include "engine/Engine.h"
#include "game/features/diagnostics/panels/DebugRect.h"

namespace Novaru::Core::Debugging {

/// The layout of a debug panel: defined for a reference screen, and scaled to the actual one.
class DebugLayout {
public:
    DebugLayout() = default;
    DebugLayout(const DebugRect& mainPanel, const glm::vec2& defaultButtonSize, int fontSize)
        : _mainPanel(mainPanel), _defaultButtonSize(defaultButtonSize), _fontSize(fontSize) {}

    DebugRect MainPanel() const { return GetRect(_mainPanel); }
    glm::vec2 DefaultButtonSize() const { return GetSize(_defaultButtonSize); }
    glm::vec2 DefaultSpace() const { return GetSize(_defaultSpace); }
    /// The font size, which is not scaled with the screen.
    int FontSize() const { return _fontSize; }
    DebugRect GetStartRectButton() const;
    DebugRect GetNextRectButton(DebugRect button) const;

    float GetX(float x) const;
    float GetY(float y) const;
    glm::vec2 GetSize(const glm::vec2& size) const { return {GetX(size.x), GetY(size.y)}; }
    DebugRect GetRect(float x, float y, float width, float height) const;
    DebugRect GetRect(const glm::vec2& position, const glm::vec2& size) const;
    DebugRect GetRect(const DebugRect& rect) const { return GetRect(rect.x, rect.y, rect.width, rect.height); }

private:
    glm::vec2 _defaultScreen{1920, 1080};
    DebugRect _mainPanel{50, 120, 300, 500};
    glm::vec2 _defaultButtonSize{260, 40}, _defaultSpace{20, 20};
    int _fontSize = 20;
};

/// The layout of a debug panel that a button opens.
class DebugLayoutWithButton : public DebugLayout {
public:
    DebugRect MainButton() const { return GetRect(_mainButton); }

private:
    DebugRect _mainButton{20, 20, 260, 40};
};

}  // namespace Novaru::Core::Debugging
