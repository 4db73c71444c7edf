/*
 * Reads a single flag that is itself the section's value; without it the earlier flag stays.
 */
#include "game/state/config/sections/social/RedirectProfileGroup.h"

namespace Novaru::Core::Engine {

bool RedirectProfileGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return true;
    RedirectProfile = options.ValueBool(ParsingKey());
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
