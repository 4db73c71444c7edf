/*
 * Reads the two VIP rates from the profile's section.
 */
#include "game/state/config/sections/social/ProfileInfoSectionGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool ProfileInfoSectionGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return ReportMissing();
    // Neither rate passes its current value as a fallback, so an earlier rate does not outlast a
    // section that lacks its key.
    VipExpRate = section->ValueFloat("vipExpRate");
    VipSilverRate = section->ValueFloat("vipSilverRate");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
