#include "engine/interface/controls/Slider.h"

#include "engine/interface/Element.h"

COMPONENT(ui::Slider, _thumb, _fill, _percent, _area, _vertical, _value, _change);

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
    if (_percent) _percent->SetText(std::to_string(std::lround(_value * 100)));
    if (!_fill) return;
    glm::vec2 size = _fill->Size();
    size[_vertical] = at + _thumb->Size()[_vertical] * .5f;
    _fill->SetSize(size);
}

bool Slider::IsOnThumb(float along) const {
    const Rect thumb = RectOf(*_thumb);
    return along >= thumb.min[_vertical] && along <= thumb.max[_vertical];
}

void Slider::MoveThumbTo(float along) {
    const Rect thumb = RectOf(*_thumb);
    const float free = RectOf(Owner()).Size()[_vertical] - thumb.Size()[_vertical];
    if (free > 0) SetValue(_value + (along - thumb.Middle()[_vertical]) / (_vertical ? -free : free));
}

/// A tap beside the thumb moves the thumb there.
void Slider::OnClicked() {
    if (!IsOnThumb(Touch()[_vertical])) MoveThumbTo(Touch()[_vertical]);
}

/// The thumb stays under the finger, also when that has been beyond an end.
void Slider::OnDrag(const glm::vec2& by) {
    const float along = Touch()[_vertical];
    if (!std::exchange(_isDragging, true)) {
        const float start = along - by[_vertical];
        _grip = IsOnThumb(start) ? start - RectOf(*_thumb).Middle()[_vertical] : 0;
    }
    MoveThumbTo(along - _grip);
}

}  // namespace ui
