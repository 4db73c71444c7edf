/*
 * Reads the room rules and special countries, and marks the group as set once the section has been
 * found.
 */
#include "game/state/config/sections/battle/MatchmakerSettingsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool MatchmakerSettingsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return false;
    // A missing key keeps the current list, while a present one replaces it, even with an empty
    // list.
    if (section->Contains("rules"))
        MatchmakerRules = GetListOfTypeOrEmpty<Matchmaker::Common::MatchmakerRuleCommon>(*section, "rules");
    if (section->Contains("specialCountries")) {
        const auto countries = GetValues<std::string>(*section, "specialCountries");
        SpecialCountries = {countries.begin(), countries.end()};
    }
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
