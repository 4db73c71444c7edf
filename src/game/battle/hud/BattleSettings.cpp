/*
 * Hands BattleSettings to the engine's component macro without listing a field.
 */
#include "game/battle/hud/BattleSettings.h"

COMPONENT(BattleSettings);
