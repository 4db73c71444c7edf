/*
 * Reads the main switch and the settings of each area; without a section both stay as they were.
 */
#include "game/state/config/sections/social/BroadcastMessengerGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using namespace Broadcast::Common;

bool BroadcastMessengerGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    IsEnabled = section->ValueBool("isEnabled");
    // The settings have no default constructor, so operator[] would not compile here.
    // insert_or_assign also replaces the settings of an earlier load.
    for (ActionArea area : engine::ValuesOf<ActionArea>())
        ActionAreaSettings.insert_or_assign(area, BroadcastActionAreaSettings(JsonPrefs(section->Value(KeyOf(area)))));
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
