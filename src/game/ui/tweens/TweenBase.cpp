#include "game/ui/tweens/TweenBase.h"

COMPONENT(NV::TweenBase, _restartIfInProgress, _setToInitialStateAtStop, Play, Stop);

namespace NV {

void TweenBase::Init() {
    if (!std::exchange(_isInited, true)) OnInit();
}

void TweenBase::SetToInitialState() {
    if (_isInited) OnSetToInitialState();
}

void TweenBase::Play() {
    if (!Owner().IsActiveInScene() || !_isInited || !IsParametersValid()) return;
    if (_tweenInProgress && !_restartIfInProgress) return;
    Stop();
    _tweenInProgress = true;
    _animation = Animate();
}

void TweenBase::Stop() {
    if (!_isInited) return;
    _animation.Stop();
    Finish();
}

void TweenBase::Finish() {
    _tweenInProgress = false;
    if (_setToInitialStateAtStop) OnSetToInitialState();
}

engine::Routine TweenBase::Animate() {
    co_await engine::NextFrame();
    Finish();
}

}  // namespace NV
