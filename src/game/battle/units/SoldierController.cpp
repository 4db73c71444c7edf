/*
 * Hands SoldierController to the engine's component macro without listing a field.
 */
#include "game/battle/units/SoldierController.h"

COMPONENT(SoldierController);
