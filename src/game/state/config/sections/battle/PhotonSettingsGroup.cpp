/*
 * Reads the settings of the realtime connection, treating the whole section as optional.
 */
#include "game/state/config/sections/battle/PhotonSettingsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool PhotonSettingsGroup::TakePrefs(JsonPrefs& options) {
    if (const auto section = FindSection(options, ParsingKey())) {
        Region = section->ValueString("region");
        Protocol = section->ValueString("protocol");
        AllowBackgroundConnection = section->ValueBool("allowBackgroundConnection", AllowBackgroundConnection);
        BackgroundTimeout = section->ValueFloat("backgroundTimeout", BackgroundTimeout);
    }
    // Stands outside the if: without the section the group still counts as set, with its current
    // values.
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
