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

/// Animates one property of its object, and puts it back when it ends or is stopped.
class TweenBase : public engine::Component, public Tween {
public:
    /// Not while it is hidden, and not again while it plays, unless it may restart.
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
    /// One that ends by itself calls Finish.
    virtual engine::Routine Animate();
    virtual bool IsParametersValid() const { return true; }
    void Finish();

private:
    bool _restartIfInProgress = false, _setToInitialStateAtStop = true;
    engine::Routine _animation;
    bool _isInited = false, _tweenInProgress = false;
};

}  // namespace NV
