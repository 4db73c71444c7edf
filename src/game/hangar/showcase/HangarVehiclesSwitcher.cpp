/*
 * Applies COMPONENT to HangarVehiclesSwitcher, the only thing done here.
 */
#include "game/hangar/showcase/HangarVehiclesSwitcher.h"

COMPONENT(HangarVehiclesSwitcher);
