#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

namespace {
constexpr double LONG_IN_VIEW = 2;    // seconds after which it surprises nobody any more
constexpr double REACTION_TIME = .1;  // in a shorter time no hand moves in answer to what it sees
constexpr float SAME_PLACE = 50;      // within which a hand that goes on pressing wanders
}  // namespace

void TouchItem::NotePress() { Hand::Note(); }

bool TouchItem::IsInUse() const { return _takenPress != 0 && _takenPress == Hand::LastTaken(); }

bool TouchItem::TakesPress(bool isUnderHand) const {
    if (!IsEnabled() || _guard == 0) return IsEnabled();
    const PressTime& press = Hand::Current();
    const bool hasMovedThere = !isUnderHand && !CostsSomething();
    // Who has pressed until it came, and now presses it elsewhere, has called it and expects it.
    if (hasMovedThere && press.runBegan < _newSince) return press.at >= _newSince + REACTION_TIME;
    if (press.at < _guardedUntil) return false;
    return hasMovedThere || press.runBegan >= _guardedUntil || press.at >= _newSince + LONG_IN_VIEW || IsInUse();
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

/// The player sees it at the end of this frame, which takes about as long as the last one. What costs something and has
/// come under his hand waits until he has surely seen it.
void TouchItem::Guard() {
    const engine::Clock& time = engine::Time();
    _handWhenShown = Hand::Place();
    const bool isKnown = std::exchange(_isOffByClick, false) && IsInUse();
    if (!isKnown) _takenPress = 0;
    const bool isTrap = !isKnown && CostsSomething() && Covers(_handWhenShown);
    _newSince = time.unscaled + time.unscaledDelta;
    _guardedUntil = _newSince + (isTrap ? LONG_IN_VIEW : _guard);
}

void TouchItem::Press(const glm::vec2& point) {
    if (!TakesPress(glm::distance(point, _handWhenShown) < SAME_PLACE)) return;
    _touch = point;
    _takenPress = Hand::Take();
    _isOffByClick = false;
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
    if (!IsWorking() && IsInUse()) _isOffByClick = Owner().IsActiveInScene();
    bool wasPressed = _isPressed;
    SlideOff();
    if (wasPressed && isClick) Click();
    if (std::exchange(_isHeld, false)) onRelease.Raise(this);
}

}  // namespace ui
