// The two ways in which a drone hunts.
#include "game/features/battle/items/drones/ExplosiveDroneStrategy.h"

using namespace engine;

/// Follows the nearest enemy; the drone's tower does the rest.
class TurretDroneStrategy : public DroneStrategy {
protected:
    void OnFrame() override {
        if (ChoosesTarget()) Hunt(GetNearestEnemy(Owner().WorldPosition()), INFINITY);
    }
    void OnPhysicsStep() override { FlyToTarget(); }
};
COMPONENT(TurretDroneStrategy);

COMPONENT(ExplosiveDroneStrategy, _percentOfDistanceToExplode);
