#pragma once
#include "engine/Engine.h"

namespace ui {
class Anchor;
class Sprite;
}  // namespace ui

/// The object that a tutorial step sits on. The step's parts hang on the anchors, which lie inside the wrapper.
class TutorialHolder : public engine::Component {
public:
    enum class CamAnchors { lowerLeft, middleLeft, upperLeft };

    engine::SceneObject& Wrapper() const { return *_wrapper; }
    const std::vector<engine::Ref<ui::Anchor>>& Anchors() const { return _anchors; }

private:
    engine::Ref<engine::SceneObject> _wrapper;
    std::vector<engine::Ref<ui::Anchor>> _anchors;
};

/// One part of a tutorial step: the guide, his message, or an arrow.
class TutorialSprite : public engine::Component {
public:
    /// Loads the guide's portrait, if this part has a SpriteFromRes.
    void Initialize() override;
    ui::Sprite& Sprite() const { return *_sprite; }

private:
    engine::Ref<ui::Sprite> _sprite;
};

/// Keeps an arrow's tip at a button when the window's size or the layout changes. The arrow is shown only while the
/// button is.
class TutorialArrow : public engine::Component {
public:
    /// The offset counts from the button's middle.
    void PointAt(engine::SceneObject& button, const glm::vec2& offset);
    engine::SceneObject* Button() const { return _button.Get(); }

protected:
    void OnLateFrame() override;

private:
    engine::Ref<engine::SceneObject> _pointer, _button;
    glm::vec2 _offset{0};
};
