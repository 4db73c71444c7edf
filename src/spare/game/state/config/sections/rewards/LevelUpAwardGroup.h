#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/rewards/LevelUpBonusCommon.h"

namespace Novaru::Core::Engine {

/// What each new level gives; the container does not load it.
class LevelUpAwardGroup : public GameDataItemOf<LevelUpAwardGroup> {
public:
    LevelUpAwardGroup() : GameDataItemOf("LevelUpAward") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<LevelUpAwards::LevelUpBonusCommon> LevelUpBonusInfos;
};

}  // namespace Novaru::Core::Engine
