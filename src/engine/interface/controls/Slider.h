#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/ScrollArea.h"

namespace ui {

/// A thumb on a track. Given an area, it is that area's scroll bar, with a thumb as long as the share that can be seen.
class Slider : public TouchItem {
public:
    Slider() { _guard = Guarding::Off; }
    /// From 0, on the left or at the top, to 1. Only a new value raises the event.
    float Value() const { return _value; }
    void SetValue(float value);
    engine::Event<engine::Ref<Slider>> onChange;
    bool IsDragging() const { return _isDragging; }

protected:
    void OnInjected() override;
    void OnReshaped() override { Show(); }
    void OnWake() override;
    bool TakesDrag(const glm::vec2& by) const override { return std::abs(by[_vertical]) > std::abs(by[!_vertical]); }
    void OnDrag(const glm::vec2& by) override;
    void OnClicked() override;
    void OnDrop() override { _isDragging = false; }

private:
    void Show();
    void FollowArea();
    /// Both take a place along the track, in the world.
    bool IsOnThumb(float along) const;
    void MoveThumbTo(float along);
    float Free() const { return Owner().Size()[_vertical] - _thumb->Size()[_vertical]; }

    engine::HandlerField _change;
    engine::Ref<engine::SceneObject> _thumb;
    engine::OptionalRef<engine::SceneObject> _fill;  // reaches from the begin to the thumb
    engine::OptionalRef<TextMesh> _percent;          // shows the value from 0 to 100
    engine::OptionalRef<ScrollArea> _area;
    bool _vertical = false, _isDragging = false;
    float _value = 0;
    float _grip = 0;  // how far from its middle the finger holds the thumb
};

}  // namespace ui
