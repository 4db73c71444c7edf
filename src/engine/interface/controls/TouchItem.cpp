#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

namespace {
constexpr double REST = .4;         // seconds without a press that end a run of presses
constexpr double LONG_IN_VIEW = 2;  // seconds after which nobody is surprised any more
engine::PerRun<double> lastPress(-REST), runBegan(-REST);
}  // namespace

void TouchItem::NotePress() {
    const double now = engine::Time().unscaled;
    if (now - std::exchange(*lastPress, now) >= REST) *runBegan = now;
}

bool TouchItem::TakesPress() {
    if (!IsEnabled() || IsGuarded()) return false;
    return *runBegan >= _guardedUntil || engine::Time().unscaled >= _guardedUntil - _guard + LONG_IN_VIEW || _guard == 0;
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

void TouchItem::Guard() { _guardedUntil = engine::Time().unscaled + _guard; }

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
