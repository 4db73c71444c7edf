#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/events/Dispatcher.h"

/// Switches a camera of the interface off when the own unit enters, unless the battle tutorial still needs it.
class DisableThisInBattle : public engine::Component {
protected:
    void OnWake() override {
        Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&DisableThisInBattle::DisalbeCamera>(this));
    }

private:
    void DisalbeCamera() const {
        if (!BattleTutorial::Instance || BattleTutorial::Instance->IsCompleted()) _cameraUI3D->SetActive(false);
    }

    engine::Ref<engine::SceneObject> _cameraUI3D;
};

/// Marks an object of a map that is meant for the camera alone.
class CameraTriggerHandler : public engine::Component {};

COMPONENT(DisableThisInBattle, _cameraUI3D);
COMPONENT(CameraTriggerHandler);
