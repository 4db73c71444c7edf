#include "engine/interface/Slider.h"

#include "engine/interface/Element.h"

COMPONENT(ui::Slider, _thumb, _fill, _area, _vertical, _value, _change);

namespace ui {

void Slider::OnInjected() {
    auto place = _thumb->Place();
    place.align = _vertical ? engine::Align::Upper : engine::Align::Left;
    _thumb->SetPlace(place);
    Show();
}

void Slider::OnWake() {
    if (!_area) return;
    _area->onScroll.Add(engine::On<&Slider::FollowArea>(this));
    _area->onLengthChange.Add(engine::On<&Slider::FollowArea>(this));
    FollowArea();
}

void Slider::FollowArea() {
    glm::vec2 size = _thumb->Size();
    float visible = _area->VisibleLength(), all = _area->ContentLength();
    size[_vertical] = Owner().Size()[_vertical] * (all > visible ? visible / all : 1);
    _thumb->SetSize(size);
    SetValue(_area->Value());
    Show();
}

void Slider::SetValue(float value) {
    value = std::clamp(value, 0.f, 1.f);
    if (std::exchange(_value, value) == value) return;
    Show();
    if (_area) _area->SetValue(value);
    _change(*this);
    onChange.Raise(this);
}

void Slider::Show() {
    float at = _value * Free();
    _thumb->SetPosition(_vertical ? glm::vec3(0, -at, 0) : glm::vec3(at, 0, 0));
    if (!_fill) return;
    glm::vec2 size = _fill->Size();
    size[_vertical] = at + _thumb->Size()[_vertical] * .5f;
    _fill->SetSize(size);
}

/// A tap beside the thumb fetches it.
void Slider::OnClicked() {
    Rect thumb = RectOf(*_thumb);
    float touch = Touch()[_vertical], free = RectOf(Owner()).Size()[_vertical] - thumb.Size()[_vertical];
    if (free <= 0 || (touch >= thumb.min[_vertical] && touch <= thumb.max[_vertical])) return;
    SetValue(_value + (touch - thumb.Middle()[_vertical]) / (_vertical ? -free : free));
}

void Slider::OnDrag(const glm::vec2& by) {
    _isDragging = true;
    if (Free() > 0) SetValue(_value + (_vertical ? -by.y : by.x) / Free());
}

}  // namespace ui
