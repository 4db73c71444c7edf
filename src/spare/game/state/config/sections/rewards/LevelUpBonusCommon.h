#pragma once
#include "game/state/catalogue/rewards/EntityCommon.h"

namespace Novaru::Core::LevelUpAwards {

/// What reaching one level gives.
struct LevelUpBonusCommon {
    explicit LevelUpBonusCommon(const engine::Json& bonus);

    int level = 0;
    std::vector<Entity::Common::EntityCommon> Entities;
};

}  // namespace Novaru::Core::LevelUpAwards
