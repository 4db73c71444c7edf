/*
 * Hides the player's unit when a collider of it enters the trigger, and shows it again when one
 * leaves. The unit is fetched when MainTankAppeared arrives, and contacts before that have no
 * effect.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/ContactListeners.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

/// A trigger for a camera to carry: hides the player's own unit while the camera is inside of it.
class VehicleCameraCollision : public engine::Component, public engine::ITriggerListener {
public:
    void OnTriggerEnter(engine::Collider& other) override { SetVisibleIfMine(other, false); }
    void OnTriggerExit(engine::Collider& other) override { SetVisibleIfMine(other, true); }

protected:
    void OnWake() override {
        Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&VehicleCameraCollision::TakeMyVehicle>(this));
    }

private:
    void TakeMyVehicle() { _myVehicle = BattleController::MyVehicle(); }
    void SetVisibleIfMine(const engine::Collider& collider, bool isVisible) {
        const engine::SceneObject* parent = collider.Owner().Parent();
        // Only the direct parent is compared, so a collider counts if it sits right under the
        // unit's own object or its body, not if it is nested deeper.
        if (_myVehicle && parent && (parent == &_myVehicle->Owner() || parent == _myVehicle->Body()))
            _myVehicle->SetIsVisible(isVisible);
    }

    engine::Ref<VehicleController> _myVehicle;
};

COMPONENT(VehicleCameraCollision);
