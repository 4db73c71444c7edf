#pragma once
#include "engine/Engine.h"

namespace NV {

/// An animation that can be played and stopped.
class Tween {
public:
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void OnInit() = 0;
    virtual void OnSetToInitialState() = 0;

protected:
    ~Tween() = default;
};

/// The base of the tweens: animates one property of its object, and restores it when the tween ends or is stopped.
class TweenBase : public engine::Component, public Tween {
public:
    /// Starts the tween. The call is ignored while the object is hidden, or while the tween plays and may not restart.
    void Play() override;
    void Stop() override;
    void SetActiveAnimation(bool active) { active ? Play() : Stop(); }
    bool IsTweenInProgress() const { return _tweenInProgress; }
    void Init();
    void SetToInitialState();

protected:
    void OnWake() override { Init(); }
    void OnEnabled() override { SetToInitialState(); }
    void OnDisabled() override { Stop(); }
    void OnInit() override {}
    void OnSetToInitialState() override {}
    /// The animation itself. An override that ends on its own must call Finish.
    virtual engine::Routine Animate();
    virtual bool IsParametersValid() const { return true; }
    void Finish();

private:
    bool _restartIfInProgress = false, _setToInitialStateAtStop = true;
    engine::Routine _animation;
    bool _isInited = false, _tweenInProgress = false;
};

}  // namespace NV
