#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"

COMPONENT(HangarVehiclesSwitcher);
