#include "game/ui/tweens/TweenBlink.h"

#include "game/common/scene/MiscTools.h"

COMPONENT(TweenBlink, _showingTime, _pauseTime, _objectsToAnimate, _stateOnAwake);

void TweenBlink::SetState(bool state) {
    _state = state;
    MiscTools::SetObjectsActivity(_objectsToAnimate, state);
}

engine::Routine TweenBlink::Animate() {
    for (SetState(true);; SetState(!_state)) co_await engine::Seconds(_state ? _showingTime : _pauseTime);
}
