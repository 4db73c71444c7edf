/*
 * Hands BattleStatisticsFrameRow to the component macro with its two fields.
 */
#include "game/battle/hud/BattleStatisticsFrameRow.h"

COMPONENT(BattleStatisticsFrameRow, statFieldName, statValue);
