#include "game/features/battle/units/SoldierController.h"

COMPONENT(SoldierController);
