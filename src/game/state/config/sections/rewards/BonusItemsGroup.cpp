/*
 * Loads the fuel, the items for sale and the optional unit and crew; a missing section succeeds
 * and changes nothing.
 */
#include "game/state/config/sections/rewards/BonusItemsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool BonusItemsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    FuelBonusValue = section->ValueInt("fuel");
    BonusItemsToPurchase = GetTexts(*section, "items");
    // Without "tank" the unit of an earlier load stays, and likewise the crew, whereas fuel and
    // items are replaced.
    if (const auto unit = FindSection(*section, "tank")) UnitBonusContainer.emplace(*unit);
    if (const auto crew = FindSection(*section, "crew")) CrewBonusContainer.emplace(*crew);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
