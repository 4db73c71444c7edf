/*
 * Holds the values of the "BonusItems" section and pairs each key with its member: simple values
 * through Option, the two nested objects through RecordOption.
 */
#pragma once
#include "game/state/config/TableSection.h"
#include "game/state/config/sections/rewards/BonusContainers.h"

namespace Novaru::Core::Engine {

/// The bonus items that can be bought, and the unit and crew that they bring.
class BonusItemsGroup : public TableSection<BonusItemsGroup> {
public:
    BonusItemsGroup() : TableSection("BonusItems") {}

    int FuelBonusValue = 0;
    std::vector<std::string> BonusItemsToPurchase;
    // Both containers start empty, so test them before use.
    std::optional<BonusItems::Common::UnitBonusContainer> UnitBonusContainer;
    std::optional<BonusItems::Common::CrewBonusContainer> CrewBonusContainer;

    // The table holds pointers to members and no values, so it needs no instance and can be
    // static.
    static auto Table() {
        return std::tuple{Option{"fuel", &BonusItemsGroup::FuelBonusValue},
                          Option{"items", &BonusItemsGroup::BonusItemsToPurchase},
                          RecordOption{"tank", &BonusItemsGroup::UnitBonusContainer},
                          RecordOption{"crew", &BonusItemsGroup::CrewBonusContainer}};
    }
};

}  // namespace Novaru::Core::Engine
