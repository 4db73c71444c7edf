/*
 * Scales reference coordinates to the current screen at each call, with separate factors for the
 * two axes, so layouts follow a resize but stretch when the aspect ratio differs.
 */
#include "game/features/diagnostics/panels/DebugLayout.h"

#include "engine/graphics/Screen.h"

namespace Novaru::Core::Debugging {

float DebugLayout::GetX(float x) const { return x * float(engine::Screen::Current().Width()) / _defaultScreen.x; }

float DebugLayout::GetY(float y) const { return y * float(engine::Screen::Current().Height()) / _defaultScreen.y; }

DebugRect DebugLayout::GetRect(float x, float y, float width, float height) const {
    return {GetX(x), GetY(y), GetX(width), GetY(height)};
}

DebugRect DebugLayout::GetRect(const glm::vec2& position, const glm::vec2& size) const {
    return GetRect(position.x, position.y, size.x, size.y);
}

DebugRect DebugLayout::GetStartRectButton() const {
    // Adds the margin in reference units, before scaling: a panel at (710, 120) puts its first
    // button at (730, 140).
    return GetRect(glm::vec2(_mainPanel.x, _mainPanel.y) + _defaultSpace, _defaultButtonSize);
}

DebugRect DebugLayout::GetNextRectButton(DebugRect button) const {
    // `button` is already in screen pixels, so only the step is scaled. On a screen 1080 high,
    // buttons of height 80 with space 20 go from y = 140 to 240.
    button.y += GetY(_defaultSpace.y + _defaultButtonSize.y);
    return button;
}

}  // namespace Novaru::Core::Debugging
