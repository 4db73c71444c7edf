#include "game/hangar/shops/Shop.h"

#include "game/units/UserVehicle.h"

int Shop::CurrentVehicleGroup() { return CurrentVehicle->Info().vehicleGroup; }
