#include "engine/interface/controls/TouchItem.h"

#include "engine/interface/Rect.h"
#include "engine/interface/controls/Clicks.h"

COMPONENT(ui::TouchItem, _click, _margin, _guard, _isFreeForSwipes);

namespace ui {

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
    if (!IsEnabled() || IsGuarded()) return;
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
