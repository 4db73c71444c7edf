#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/rewards/DailyBonusData.h"

namespace Novaru::Core::Engine {

/// The money for coming back day after day.
class DailyBonusGroup : public GameDataItemOf<DailyBonusGroup> {
public:
    DailyBonusGroup() : GameDataItemOf("DailyBonus") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::optional<DailyBonus::Common::DailyBonusData> DailyBonusData;
};

}  // namespace Novaru::Core::Engine
