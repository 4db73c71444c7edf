/*
 * Registers the component so that a template can set its longest mesh.
 */
#include "game/state/catalogue/units/HangarVehiclePrefab.h"

COMPONENT(HangarVehiclePrefab, _longestMesh);
