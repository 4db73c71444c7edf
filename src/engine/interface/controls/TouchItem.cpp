#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

namespace {
constexpr double LONG_IN_VIEW = 2;  // seconds after which it surprises nobody any more

/// The button that was pressed last. If that has switched it off for a moment, as while a purchase is under way, it is
/// not new to the player when it is on again.
engine::PerRun<engine::Ref<TouchItem>> lastPressed;
struct SwitchedOff {
    engine::Ref<TouchItem> item;
    double at = 0;
    bool isBack = false;
};
engine::PerRun<SwitchedOff> switchedOff;
}  // namespace

void TouchItem::NotePress() { Hand::Note(); }

bool TouchItem::TakesPress(bool isUnderHand) const {
    if (!IsEnabled() || _guard == 0) return IsEnabled();
    const PressTime& press = Hand::Current();
    if (press.at < _guardedUntil) return false;
    const bool isKnown = switchedOff->isBack && switchedOff->item.Get() == this;
    return isKnown || !isUnderHand || press.runBegan >= _guardedUntil ||
           press.at >= _guardedUntil - _guard + LONG_IN_VIEW;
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

/// The player sees it at the end of this frame, which takes about as long as the last one.
void TouchItem::Guard() {
    const engine::Clock& time = engine::Time();
    _handWhenShown = Hand::Place();
    _guardedUntil = time.unscaled + time.unscaledDelta + _guard;
    const bool wasOff = switchedOff->item.Get() == this && !switchedOff->isBack;
    if (wasOff && time.unscaled - switchedOff->at < LONG_IN_VIEW) {
        switchedOff->isBack = true;
        return;
    }
    if (switchedOff->item.Get() == this) *switchedOff = {};
    if (lastPressed->Get() == this) *lastPressed = {};
}

void TouchItem::Press(const glm::vec2& point) {
    if (!TakesPress(_guard > USUAL_GUARD || Covers(_handWhenShown))) return;
    _touch = point;
    *lastPressed = this;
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
    if (!IsWorking() && Owner().IsActiveInScene() && lastPressed->Get() == this)
        *switchedOff = {this, engine::Time().unscaled};
    bool wasPressed = _isPressed;
    SlideOff();
    if (wasPressed && isClick) Click();
    if (std::exchange(_isHeld, false)) onRelease.Raise(this);
}

}  // namespace ui
