/*
 * Builds one day's reward from a JSON object that Entity reads as well.
 */
#include "game/state/config/sections/rewards/DailyBattleBonusInfo.h"

#include "game/common/data/CollectionExtensions.h"

DailyBattleBonusInfo::DailyBattleBonusInfo(const engine::Json& day) : Entity(day) {
    CollectionExtensions::Extract(day, "day", Day);
    CollectionExtensions::Extract(day, "backColor", BgType);
}
