#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/rewards/DailyBattleBonusInfo.h"

namespace Novaru::Core::Engine {

/// The rewards for each day's first battle.
class DailyBattleBonusGroup : public GameDataItemOf<DailyBattleBonusGroup> {
public:
    DailyBattleBonusGroup() : GameDataItemOf("DailyBattleBonus") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<DailyBattleBonusInfo> DailyBattleBonusInfos;
};

}  // namespace Novaru::Core::Engine
