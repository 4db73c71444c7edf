/*
 * Passes each effect to both the drone and its tower, and points an idle tower along the flight.
 */
#include "game/features/battle/items/drones/Drone.h"
#include "game/features/battle/items/turrets/TurretTower.h"

/// A drone with a tower, which finds and shoots its own targets.
class TurretDrone : public Drone {
protected:
    void OnWake() override {
        Drone::OnWake();
        GetWeapon().SetShellType(ShellType::TurretDrone);
    }

    void ApplyParameter(const VehicleEffect& effect) override {
        Drone::ApplyParameter(effect);
        GetWeapon().ApplyParameter(effect);
    }

    void OnFrame() override {
        Drone::OnFrame();
        // With a target the tower aims itself in its own frame step, and turning it here too would
        // pull it away.
        if (IsAppeared() && !GetWeapon().Target()) RotateModelToVelocity(GetWeapon().Owner());
    }

private:
    TurretTower& GetWeapon() const { return *engine::Ref<TurretTower>(Tower()); }
};

COMPONENT(TurretDrone);
