#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/rewards/BonusContainers.h"

namespace Novaru::Core::Engine {

/// The bonus items that can be bought, and the unit and crew that they bring.
class BonusItemsGroup : public GameDataItemOf<BonusItemsGroup> {
public:
    BonusItemsGroup() : GameDataItemOf("BonusItems") {}
    bool TakePrefs(JsonPrefs& options) override;

    int FuelBonusValue = 0;
    std::vector<std::string> BonusItemsToPurchase;
    std::optional<BonusItems::Common::UnitBonusContainer> UnitBonusContainer;
    std::optional<BonusItems::Common::CrewBonusContainer> CrewBonusContainer;
};

}  // namespace Novaru::Core::Engine
