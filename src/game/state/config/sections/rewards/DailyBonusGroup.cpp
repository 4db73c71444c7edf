/*
 * Rebuilds the calendar if its key is there.
 */
#include "game/state/config/sections/rewards/DailyBonusGroup.h"

namespace Novaru::Core::Engine {

bool DailyBonusGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return true;
    // Takes the whole options, because DailyBonusData looks up the key itself.
    DailyBonusData.emplace(options);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
