/*
 * Registers the row's component together with its two text labels.
 */
#include "game/features/battle/hud/BattleStatisticsFrameRow.h"

COMPONENT(BattleStatisticsFrameRow, statFieldName, statValue);
