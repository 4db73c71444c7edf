/*
 * Replaces the list of first-battle rewards with the section's "days"; a missing section succeeds
 * and changes nothing.
 */
#include "game/state/config/sections/rewards/DailyBattleBonusGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool DailyBattleBonusGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    DailyBattleBonusInfos = GetListOfTypeOrEmpty<DailyBattleBonusInfo>(*section, "days");
    // A section without "days" succeeds too, but does not mark the group as set.
    if (section->Contains("days")) SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
