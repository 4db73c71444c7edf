/*
 * Loads the weights and the amounts of kill bonuses from one section.
 */
#include "game/state/config/sections/rewards/BonusesDataGroup.h"

namespace Novaru::Core::Engine {

bool BonusesDataGroup::TakePrefs(JsonPrefs& options) {
    const JsonPrefs section(options.Value(ParsingKey()));
    BonusChancesData.Read(section);
    // Built anew, so no divider of an earlier load survives, unlike the chances above.
    BonusAmountsData.emplace(section);
    SilverAmountDivider = section.ValueInt("silverAmountDivider");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
