#include "game/features/battle/hud/Alert.h"

#include "game/features/events/Dispatcher.h"

COMPONENT(Alert, _timeToDestroy, _upDistanceAfterAnotherAlertDestroy);

void Alert::OnWake() { Dispatcher::Subscribe(EventId::OnKillAlertDestroy, engine::On<&Alert::MoveUp>(this)); }

void Alert::OnStart() { engine::CallLater(engine::On<&Alert::Remove>(this), _timeToDestroy); }

void Alert::Remove() {
    Dispatcher::Send(EventId::OnKillAlertDestroy);
    Owner().Destroy();
}

void Alert::MoveUp() { Owner().SetPosition(Owner().Position() + glm::vec3(0, _upDistanceAfterAnotherAlertDestroy, 0)); }
