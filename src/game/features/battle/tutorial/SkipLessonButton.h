#pragma once
#include "engine/Engine.h"

class HintManager;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// Fades the button that skips the battle's lessons in with the move lesson, and out after the skip.
class SkipLessonButton : public engine::Component {
protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    static constexpr float APPEARANCE_SPEED = 1.33f, DISAPPEARING_SPEED = 2, HIDE_DELAY = .33f;

    void OnLessonStarted(int lesson);
    void OnSkipping();
    /// The fades run on the host that outlives the battle, since the score table switches this object off.
    static engine::Routine FadeIn(engine::Component& host, engine::Ref<SkipLessonButton> self);
    static engine::Routine FadeOut(engine::Component& host, engine::Ref<SkipLessonButton> self);
    void SetAlpha(float alpha) const;

    engine::OptionalRef<engine::SceneObject> _btnSkipLesson;
    engine::Ref<ui::Sprite> _sprButtonUp;
    engine::Ref<ui::TextMesh> _lblSkipLesson;
    engine::Ref<HintManager> _cursorKeyHint;  // names the key that frees the cursor
    engine::Routine _showingRoutine, _hidingRoutine;
};
