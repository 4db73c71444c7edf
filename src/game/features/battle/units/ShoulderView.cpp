/*
 * Sets the main camera's place and rotation from those of the player's unit, once for each event
 * that the unit has appeared; it does not follow the unit afterwards.
 */
#include "engine/graphics/Camera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

/// Puts the main camera behind the player's unit when it appears.
class ShoulderView : public engine::Component {
protected:
    void OnWake() override { Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&ShoulderView::Place>(this)); }

private:
    void Place() const {
        const engine::Camera* camera = engine::Camera::Main();
        if (!camera) return;
        const engine::SceneObject& unit = BattleController::MyVehicle()->Owner();
        // The offset turns with the unit, so the camera keeps the same side of it whichever way it
        // faces.
        camera->Owner().SetWorldPosition(unit.ToWorld(_offset));
        // The unit's rotation stands on the left, so the angles count from its heading and not
        // from the world's axes.
        camera->Owner().SetWorldRotation(unit.WorldRotation() * engine::FromEuler(_angles));
    }

    glm::vec3 _offset{0}, _angles{0};  // in the unit's frame
};

COMPONENT(ShoulderView, _offset, _angles);
