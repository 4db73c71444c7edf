/*
 * Builds one level's bonus from JSON: the level number first, then one entity for each entry of
 * "awards", in their listed order.
 */
#include "game/state/config/sections/rewards/LevelUpBonusCommon.h"

#include "game/common/data/CollectionExtensions.h"

namespace Novaru::Core::LevelUpAwards {

LevelUpBonusCommon::LevelUpBonusCommon(const engine::Json& bonus) {
    CollectionExtensions::Extract(bonus, "level", level);
    engine::Json::List awards;
    CollectionExtensions::Extract(bonus, "awards", awards);
    for (const engine::Json& award : awards) Entities.emplace_back(award);
}

}  // namespace Novaru::Core::LevelUpAwards
