#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

static constexpr double LONG_IN_VIEW = 2;  // seconds after which it surprises nobody any more
static constexpr double ONCE_MORE = .2;    // seconds after a purchase in which a press still belongs to a double click

bool TouchItem::TakesPress() const {
    if (!IsEnabled() || _guard == 0) return IsEnabled();
    return Hand::Current().at >= _guardedUntil && (!CostsSomething() || IsExpected());
}

bool TouchItem::IsExpected() const {
    const PressTime& press = Hand::Current();
    return press.runBegan >= _newSince + USUAL_GUARD || press.at >= _newSince + LONG_IN_VIEW;
}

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

/// The player sees it at the end of this frame, which takes about as long as the last one. If he was pressing as it
/// came, he has called it, and expects it.
void TouchItem::Guard() {
    const engine::Clock& time = engine::Time();
    const bool isCalled = !CostsSomething() && !Hand::HasRested();
    _newSince = time.unscaled + time.unscaledDelta;
    _guardedUntil = _newSince + (isCalled ? _guard / 3 : _guard);
}

/// What was off for a moment in full view, as while a purchase is under way, is not new when it works again. But a
/// double click does not buy twice.
void TouchItem::OnEnabled() {
    const double now = engine::Time().unscaled;
    if (now >= _knownUntil) Guard();
    else if (CostsSomething()) _guardedUntil = now + ONCE_MORE;
}

void TouchItem::OnDisabled() {
    _knownUntil = Owner().IsActiveInScene() ? engine::Time().unscaled + LONG_IN_VIEW : 0;
    Release(false);
}

void TouchItem::Press(const glm::vec2& point) {
    if (!TakesPress()) return;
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
