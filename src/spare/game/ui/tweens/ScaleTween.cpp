#include "engine/Engine.h"

/// Pulses its object, as if it were pressed, each time that the object is shown.
class ScaleTween : public engine::Component {
public:
    void ButtonDown() {
        if (_tweenDuration <= 0) return Owner().SetScale(_onDownScale);
        Owner().SetScale(_onUpScale);
        if (_pulse.IsRunning()) return;
        auto start = engine::On<&ScaleTween::StartAnimation>(this);
        engine::StopCalling(start);
        engine::CallLater(start, _startDelay);
    }
    void StartAnimation() {
        _pulse.Stop();
        if (Owner().IsActiveInScene()) _pulse = Pulse();
    }

protected:
    void OnWake() override { _onUpScale = Owner().Scale(); }
    void OnEnabled() override {
        _pulse.Stop();
        ButtonDown();
    }

private:
    engine::Routine Pulse() {
        for (const auto& [from, to] :
             std::array{std::pair(_onUpScale, _onDownScale), std::pair(_onDownScale, _onUpScale)})
            for (float elapsed = 0; elapsed < _tweenDuration; elapsed += float(engine::Time().unscaledDelta)) {
                Owner().SetScale(engine::Lerp(from, to, elapsed / _tweenDuration));
                co_await engine::NextFrame();
            }
        Owner().SetScale(_onUpScale);
    }

    glm::vec3 _onUpScale{1}, _onDownScale{.9f};
    float _tweenDuration = .1f, _startDelay = 0;
    engine::Routine _pulse;
};

COMPONENT(ScaleTween, _onDownScale, _tweenDuration, _startDelay, ButtonDown, StartAnimation);
