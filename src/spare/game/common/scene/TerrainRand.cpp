#include "game/common/scene/TerrainRand.h"

COMPONENT(TerrainRand, model, count, randomRotationX, randomRotationY, randomRotationZ);
