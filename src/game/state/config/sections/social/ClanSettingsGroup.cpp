/*
 * Reads the limits on a clan's size and on the levels of its members.
 */
#include "game/state/config/sections/social/ClanSettingsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool ClanSettingsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return ReportMissing(false);
    // The current value is the fallback, so a missing key keeps the last limit, or 10 members if
    // none was ever given.
    MaxClanMembers = section->ValueInt("maxMembers", MaxClanMembers);
    MinLevelCreator = section->ValueInt("minLevelCreator", MinLevelCreator);
    MinLevelRequest = section->ValueInt("minLevelRequest", MinLevelRequest);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
