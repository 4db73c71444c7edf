#include "game/features/events/Dispatcher.h"

/// A floating notice of a kill. It removes itself after a while, and the others move up to close the gap.
class Alert : public engine::Component {
protected:
    void OnWake() override { Dispatcher::Subscribe(EventId::OnKillAlertDestroy, engine::On<&Alert::MoveUp>(this)); }
    void OnStart() override { engine::CallLater(engine::On<&Alert::Remove>(this), _timeToDestroy); }

private:
    void Remove() {
        Dispatcher::Send(EventId::OnKillAlertDestroy);
        Owner().Destroy();
    }
    void MoveUp() { Owner().SetPosition(Owner().Position() + glm::vec3(0, _upDistanceAfterAnotherAlertDestroy, 0)); }

    float _timeToDestroy = 6;  // seconds
    float _upDistanceAfterAnotherAlertDestroy = 50;
};

COMPONENT(Alert, _timeToDestroy, _upDistanceAfterAnotherAlertDestroy);
