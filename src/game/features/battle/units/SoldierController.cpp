#include "game/features/battle/units/SoldierController.h"

#include "engine/physics/Collider.h"

COMPONENT(SoldierController, _bodyCollider);
