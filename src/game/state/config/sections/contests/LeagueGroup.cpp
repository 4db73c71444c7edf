/*
 * Reads the leagues of players and clans, a section that the options may lack.
 */
#include "game/state/config/sections/contests/LeagueGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using Leagues::Common::LeagueModelCommon;

bool LeagueGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    // Success, but without SetIsSet: the set flag, not the result, tells whether leagues were
    // read.
    if (!section) return true;
    IsEnabled = section->ValueBool("isEnabled");
    PlayerLeagues = GetListOfTypeOrEmpty<LeagueModelCommon>(*section, "playerLeagues");
    ClanLeagues = GetListOfTypeOrEmpty<LeagueModelCommon>(*section, "clanLeagues");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
