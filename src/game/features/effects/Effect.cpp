#include "game/features/effects/Effect.h"

COMPONENT(VFX::Effect, _dontReturnAfterStop);

namespace VFX {

void Effect::OnTakenFromPool(bool waitForEnd) {
    _playing.Stop();  // the wait of the previous use would return it to the pool too early
    ++_useNumber;
    Play();
    if (waitForEnd) _playing = ReturnAfterEnd();
    else ReturnObject();
}

void Effect::OnPreWarm() {
    _playing.Stop();
    Stop();
    ReturnObject();
}

engine::Routine Effect::ReturnAfterEnd() {
    while (IsPlaying()) co_await engine::NextFrame();
    ReturnObject();
}

}  // namespace VFX
