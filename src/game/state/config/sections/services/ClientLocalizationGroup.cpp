/*
 * Takes the stamp of the current texts from its section; if the section is missing, it succeeds
 * and the earlier stamp stays.
 */
#include "game/state/config/sections/services/ClientLocalizationGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool ClientLocalizationGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    LocalizationStamp = section->ValueString("current");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
