#pragma once
#include "game/ui/tweens/TweenBase.h"

/// Shows and hides objects in turn until it is stopped.
class TweenBlink : public NV::TweenBase {
public:
    bool State() const { return _state; }
    /// Shows or hides all the blinking objects.
    void SetState(bool state);

protected:
    void OnInit() override { OnSetToInitialState(); }
    void OnSetToInitialState() override { SetState(_stateOnAwake); }
    bool IsParametersValid() const override { return _showingTime > 0 && _pauseTime > 0 && !_objectsToAnimate.empty(); }
    engine::Routine Animate() override;

private:
    float _showingTime = .4f, _pauseTime = .4f;
    std::vector<engine::Ref<engine::SceneObject>> _objectsToAnimate;
    bool _stateOnAwake = false, _state = true;
};
