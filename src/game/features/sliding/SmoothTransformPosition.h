#pragma once
#include "engine/tweens/Tween.h"
#include "game/features/events/EventId.h"

/// Slides its object into the place that the scene gives it, when it is shown or when a battle event comes.
class SmoothTransformPosition : public engine::Component {
public:
    /// Does nothing while it slides, or while its object is hidden.
    void StartMoving();
    /// Takes the object's present place as the goal.
    void SetEndPosition() { _endPosition = Owner().Position(); }

    glm::vec3 deltaStartpos{0};  // the start, relative to the goal
    float delayBefore = 0, tweenDuration = .7f;
    bool activateOnEnable = true;

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    virtual glm::vec3 GetStartPosition() { return _endPosition + deltaStartpos; }

    glm::vec3 _endPosition{0};

private:
    engine::Inject<engine::Preferences> _preferences;
    bool _deactivateOnPPkey = false;  // does not slide on being shown while the score box is folded
    bool _activateOnEvent = false;
    std::vector<EventId> _id;
    engine::Tween _tweener;
};
