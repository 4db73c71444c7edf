#include "game/features/sliding/SmoothTransformPosition.h"

#include "engine/tweens/Tweens.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(SmoothTransformPosition, deltaStartpos, delayBefore, tweenDuration, activateOnEnable, _deactivateOnPPkey,
          _activateOnEvent, _id);

void SmoothTransformPosition::OnWake() {
    SetEndPosition();
    if (!_activateOnEvent) return;
    for (const EventId id : _id) Dispatcher::Subscribe(id, engine::On<&SmoothTransformPosition::StartMoving>(this));
}

void SmoothTransformPosition::OnEnabled() {
    if (activateOnEnable && !(_deactivateOnPPkey && _preferences->GetInt("ScoresBoxState") != 0)) StartMoving();
}

void SmoothTransformPosition::OnDisabled() {
    if (!_tweener.IsRunning()) return;
    _tweener.Stop();
    Owner().SetPosition(_endPosition + deltaStartpos);
}

void SmoothTransformPosition::StartMoving() {
    if (!Owner().IsActiveInScene() || _tweener.IsRunning()) return;
    Owner().SetPosition(GetStartPosition());
    _tweener = engine::tweens::Move(Owner(), _endPosition, tweenDuration).SetDelay(delayBefore);
}
