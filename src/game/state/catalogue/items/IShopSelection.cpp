/*
 * Reads the current unit's group; test CurrentVehicle first, as Bodykit::Price() does.
 */
#include "game/state/catalogue/items/IShopSelection.h"

#include "game/state/catalogue/units/UserVehicle.h"

int IShopSelection::CurrentVehicleGroup() { return CurrentVehicle->Info().vehicleGroup; }
