#pragma once

class BaseTurret;
class VehicleController;

/// Lines of sight between the units and turrets of a battle. A unit sees the half of the world in front of its weapon;
/// a turret sees all around.
namespace Sight {

bool CanSeeByAngle(const VehicleController& viewer, const VehicleController& target);
bool CanSeeTurretByAngle(const VehicleController& viewer, const BaseTurret& target);

/// The dead neither see nor are seen, and another unit blocks the view.
bool CanSee(const VehicleController& viewer, const VehicleController& target);
bool CanSeeTurret(const VehicleController& viewer, const BaseTurret& target);
bool CanSeeTurret(const BaseTurret& viewer, const BaseTurret& target);
bool CanSeePlayer(const BaseTurret& viewer, const VehicleController& target);

/// The first hostile turret that the unit sees; null if there is none.
BaseTurret* TurretVisible(const VehicleController& viewer);

}  // namespace Sight
