/*
 * Reads the current vehicle's group; callers must first make sure that there is a vehicle, as
 * Bodykit::Price does.
 */
#include "game/hangar/shops/Shop.h"

#include "game/units/UserVehicle.h"

COMPONENT(Shop);

int Shop::CurrentVehicleGroup() { return CurrentVehicle->Info().vehicleGroup; }
