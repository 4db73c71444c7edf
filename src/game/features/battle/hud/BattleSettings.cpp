#include "game/features/battle/hud/BattleSettings.h"

COMPONENT(BattleSettings);
