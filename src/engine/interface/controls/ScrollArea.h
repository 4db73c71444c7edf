#pragma once
#include "engine/interface/controls/TouchItem.h"

namespace ui {

/// Shows a part of its content, which fingers can move. The content is as long as its object, or as code says: then its
/// object has no size, and the positions in it count from where it begins.
class ScrollArea : public TouchItem {
public:
    ScrollArea() { _guard = Guarding::Off; }
    /// 0 is the begin, 1 the end. Only a new value raises the event.
    float Value() const { return _value; }
    void SetValue(float value);
    /// Scrolls there in this many seconds, unless a finger drags it or the wheel turns.
    void GlideTo(float value, float seconds);
    engine::Event<engine::Ref<ScrollArea>> onScroll, onLengthChange;
    engine::Event<engine::Ref<ScrollArea>> onSwiped;  // a finger that dragged it was lifted

    engine::SceneObject& Content() const { return *_content; }
    /// Another object below it; the old one stays as it is.
    void SetContent(engine::SceneObject& content);
    float ContentLength() const { return _length.value_or(_content->Size()[_vertical]); }
    void SetContentLength(float length);
    /// The length of what can be seen in the content now.
    float MeasuredLength() const;
    float VisibleLength() const { return Owner().Size()[_vertical]; }

    bool IsSwiping() const { return _isSwiping; }
    bool IsGliding() const { return _glide.has_value(); }

protected:
    void OnInjected() override;
    void OnReshaped() override { Place(); }
    void OnFrame() override;
    bool OnFinger() override;
    bool TakesDrag(const glm::vec2& by) const override;
    void OnDrag(const glm::vec2& by) override;
    void OnDrop() override;
    bool OnWheel(float notches) override;

private:
    struct Glide {
        float from, to, seconds, elapsed = 0;
    };
    void Place();
    void GlideOn(float seconds);
    void RollOut(float seconds);
    float Hidden() const { return std::max(0.f, ContentLength() - VisibleLength()); }
    void ScrollBy(float length);

    engine::Ref<engine::SceneObject> _content;
    bool _vertical = false, _isSwiping = false, _isDragged = false;
    std::optional<float> _length;  // of the content, if code says so
    float _value = 0;
    glm::vec2 _lengths{0};         // of the content and of what can be seen of it
    float _moved = 0, _speed = 0;  // by the finger since the last frame; units a second
    std::optional<Glide> _glide;
    double _rollsUntil = 0;  // for the player's eye, a moment longer than it moves
};

}  // namespace ui
