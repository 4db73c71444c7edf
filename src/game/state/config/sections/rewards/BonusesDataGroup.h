#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/rewards/BonusAmounts.h"
#include "game/state/config/sections/rewards/BonusChances.h"

namespace Novaru::Core::Engine {

/// Which bonuses appear in a battle, and how large they are.
class BonusesDataGroup : public GameDataItemOf<BonusesDataGroup> {
public:
    BonusesDataGroup() : GameDataItemOf("BonusesData") {}
    bool TakePrefs(JsonPrefs& options) override;

    int SilverAmountDivider = 0;
    Bonuses::Common::BonusChances BonusChancesData;
    std::optional<Bonuses::Common::BonusAmounts> BonusAmountsData;
};

}  // namespace Novaru::Core::Engine
