#pragma once
#include "engine/Engine.h"

/// Pulses its object, as if it were pressed, each time that the object is shown.
class ScaleTween : public engine::Component {
public:
    void ButtonDown();
    void StartAnimation();

protected:
    void OnWake() override { _onUpScale = Owner().Scale(); }
    void OnEnabled() override;

private:
    engine::Routine Pulse();

    glm::vec3 _onUpScale{1}, _onDownScale{.9f};
    float _tweenDuration = .1f, _startDelay = 0;
    engine::Routine _pulse;
};
