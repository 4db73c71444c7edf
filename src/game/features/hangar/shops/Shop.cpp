#include "game/features/hangar/shops/Shop.h"

#include "game/state/catalogue/units/UserVehicle.h"

COMPONENT(Shop);

int Shop::CurrentVehicleGroup() { return CurrentVehicle->Info().vehicleGroup; }
