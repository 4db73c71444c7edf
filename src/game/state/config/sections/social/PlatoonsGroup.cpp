/*
 * Reads the rules of squads from their section; without one the earlier rules stay and the call
 * still succeeds.
 */
#include "game/state/config/sections/social/PlatoonsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool PlatoonsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    // The switch and the lifetime fall back on their current values. The options below do not, so
    // they are not carried over from an earlier section.
    IsEnabled = section->ValueBool("isEnabled", IsEnabled);
    Lifetime = section->ValueLong("lifetime", Lifetime);
    Price = section->ValuePrice("price");
    RoomLevel = section->ValueInt("roomLevel");
    WaitingTime = section->ValueLong("waitingTime");
    PlayerLevel = section->ValueInt("playerLvl");
    MaxPlayers = section->ValueInt("maxPlayers");
    ComparePlayerLvl = section->ValueString("comparePlayerLvl");
    IsOnlyFriends = section->ValueBool("isOnlyFriends");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
