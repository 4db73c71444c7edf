/*
 * Registers the component with the engine, together with five of its fields.
 */
#include "game/ui/scripts/TerrainRand.h"

COMPONENT(TerrainRand, model, count, randomRotationX, randomRotationY, randomRotationZ);
