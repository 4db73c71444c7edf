#include "game/features/battle/items/BaseTurret.h"

COMPONENT(BaseTurret);
