#include "engine/interface/controls/ScrollArea.h"

#include "engine/interface/Easing.h"
#include "engine/interface/Element.h"

COMPONENT(ui::ScrollArea, _content, _vertical, _value);

namespace ui {

static constexpr float SLOWEST = 20, SLOWING = 4;  // units a second; a second
static constexpr float WHEEL_STEP = 94;            // a row of a list
static constexpr float LAST_BIT = 100;             // units of a glide, in which it is slow enough to hit an entry
static constexpr double REACTION = .3;             // seconds in which a player cannot have seen yet that it stands

void ScrollArea::OnInjected() {
    auto place = Owner().Place();
    place.clips = true;
    Owner().SetPlace(place);
    SetContent(*_content);
}

void ScrollArea::SetContent(engine::SceneObject& content) {
    _content = &content;
    auto place = content.Place();
    if (place.align == engine::Align::Center) place.align = _vertical ? engine::Align::Upper : engine::Align::Left;
    content.SetPlace(place);
    Place();
}

void ScrollArea::SetContentLength(float length) {
    _length = length;
    Place();
}

float ScrollArea::MeasuredLength() const { return BoundsOf(*_content, _content.Get()).Size()[_vertical]; }

void ScrollArea::Place() {
    if (!_content) return;
    glm::vec3 position = _content->Position();
    position[_vertical] = (_vertical ? _value : -_value) * Hidden();
    _content->SetPosition(position);
    glm::vec2 lengths(ContentLength(), VisibleLength());
    if (std::exchange(_lengths, lengths) == lengths) return;
    // As when a line is added: the player's hand may have been on its way to an item that has changed its place.
    for (TouchItem* item : _content->GetAllBelow<TouchItem>()) item->Guard();
    onLengthChange.Raise(this);
}

void ScrollArea::SetValue(float value) {
    value = std::clamp(value, 0.f, 1.f);
    if (std::exchange(_value, value) == value) return;
    Place();
    onScroll.Raise(this);
}

void ScrollArea::ScrollBy(float length) {
    if (Hidden() > 0) SetValue(_value + length / Hidden());
}

void ScrollArea::GlideTo(float value, float seconds) {
    _speed = 0;
    _glide = Glide{_value, value, seconds};
    if (seconds <= 0) GlideOn(0);
}

void ScrollArea::GlideOn(float seconds) {
    Glide glide = *_glide;
    _glide->elapsed = glide.elapsed += seconds;
    if (glide.elapsed >= glide.seconds) _glide.reset();
    SetValue(_glide ? glm::mix(glide.from, glide.to, EaseOut(glide.elapsed / glide.seconds)) : glide.to);
}

// ---- fingers and the wheel

/// The finger that stops a moving list presses none of its entries, which the player has not chosen yet.
bool ScrollArea::OnFinger() {
    const bool isGliding = _glide && std::abs(_glide->to - _value) * Hidden() > LAST_BIT;
    _speed = 0;
    return engine::Time().unscaled < std::exchange(_rollsUntil, 0) || isGliding;
}

bool ScrollArea::OnWheel(float notches) {
    if (Hidden() <= 0) return false;
    OnFinger();
    _glide.reset();
    ScrollBy(-notches * WHEEL_STEP);
    return true;
}

bool ScrollArea::TakesDrag(const glm::vec2& by) const {
    return Hidden() > 0 && std::abs(by[_vertical]) > std::abs(by[!_vertical]);
}

void ScrollArea::OnDrag(const glm::vec2& by) {
    float length = _vertical ? by.y : -by.x;
    _glide.reset();
    _isSwiping = _isDragged = true;
    _moved += length;
    ScrollBy(length);
}

void ScrollArea::OnDrop() {
    _isDragged = false;
    onSwiped.Raise(this);
}

void ScrollArea::OnFrame() {
    auto seconds = float(engine::Time().unscaledDelta);
    if (seconds <= 0) return;
    if (_glide) GlideOn(seconds);
    if (_isSwiping) RollOut(seconds);
}

void ScrollArea::RollOut(float seconds) {
    if (_isDragged) {
        _speed = std::exchange(_moved, 0.f) / seconds;
        return;
    }
    if (std::abs(_speed) > SLOWEST) _rollsUntil = engine::Time().unscaled + REACTION;
    ScrollBy(_speed * seconds);
    _speed *= std::exp(-SLOWING * seconds);
    _isSwiping = std::abs(_speed) > SLOWEST && _value > 0 && _value < 1;
}

}  // namespace ui
