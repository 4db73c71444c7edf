/*
 * Loads the general rules for bots and then the settings of each known behaviour, both from the
 * same section.
 */
#include "game/state/config/sections/game/BotSettingsGroup.h"

namespace Novaru::Core::Engine {

bool BotSettingsGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return ReportMissing();
    const JsonPrefs section(options.Value(ParsingKey()));
    // Starting from Off drops the rules of an earlier load.
    rules = BotRules::Off();
    rules.Read(section);
    // Only behaviours already in the map are looked up; others in the section are ignored.
    for (auto& [behaviour, settings] : BotBehaviourTypes)
        if (section.Contains(behaviour)) settings.emplace(behaviour, section);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
