#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

// Seconds in which the player sees it: at once where he was clicking as it came, since then he has called it.
static constexpr double TO_SEE = .3, TO_SEE_WHAT_HE_CALLED = .1;
static constexpr double SHORT = 2;  // seconds in which he does not forget it

bool TouchItem::Covers(const glm::vec2& point) const {
    const glm::mat4& toWorld = Owner().ToWorld();
    glm::vec2 local = glm::inverse(glm::mat2(toWorld)) * (point - glm::vec2(toWorld[3]));
    return Rect::Around({0, 0}, Owner().Size() + 2 * _margin).Holds(local);
}

void TouchItem::Click() {
    if (!IsEnabled()) return;
    onAnyClick->Raise(this);
    OnClicked();
    _click(*this);
    onClick.Raise(this);
}

/// It comes to the screen at the end of this frame, which takes about as long as the last one.
void TouchItem::Guard() {
    const engine::Clock& time = engine::Time();
    const bool isCalled = _guard != Guarding::Strict && !Hand::HasRested();
    _seenAt = time.unscaled + time.unscaledDelta + (isCalled ? TO_SEE_WHAT_HE_CALLED : TO_SEE);
}

/// What was off for a moment in full view, as while a purchase is under way, is not new when it works again.
void TouchItem::OnEnabled() {
    if (engine::Time().unscaled >= _knownUntil) Guard();
}

void TouchItem::OnDisabled() {
    _knownUntil = Owner().IsActiveInScene() ? engine::Time().unscaled + SHORT : 0;
    Release(false);
}

void TouchItem::Press(const glm::vec2& point) {
    if (!IsEnabled()) return;
    _touch = point;
    _isHeld = _isPressed = true;
    OnPress();
    onDown.Raise(this);
}

void TouchItem::Move(const glm::vec2& point) {
    _touch = point;
    if (_isHeld) onMove.Raise(this);
}

void TouchItem::SlideOff() {
    if (!std::exchange(_isPressed, false)) return;
    OnPress();
    onUp.Raise(this);
}

void TouchItem::SetHovered(bool isHovered) {
    _isHovered = isHovered;
    OnHover();
    onHover.Raise(this, isHovered);
}

void TouchItem::Release(bool isClick) {
    bool wasPressed = _isPressed;
    SlideOff();
    if (wasPressed && isClick) Click();
    if (std::exchange(_isHeld, false)) onRelease.Raise(this);
}

}  // namespace ui
