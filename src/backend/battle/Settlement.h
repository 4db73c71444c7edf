#pragma once
#include "backend/Call.h"

namespace backend {

/// The figure of the tally that names the highest group of the units in the room. A battle on the player's own
/// machine's server has none.
inline constexpr const char* HIGHEST_GROUP = "highestGroup";

/// Whether the room server's word counts for the battle: not on the player's own machine's server, nor for a room of an
/// earlier run, of which nothing is known.
bool IsKnownToRooms(const World& world, const Battle& battle);

/// How long the battle has lasted by the server's clock. One that seems to begin later than now, since that clock was
/// set back, has lasted its time.
double SecondsSinceStart(const World& world, const Battle& battle);

/// For how much of that time the player was in the battle's room, or all of it if the rooms do not know the battle.
double SecondsInBattle(const World& world, const Battle& battle);
/// False for a battle that its player never entered.
bool WasFought(const World& world, const Battle& battle);

/// Pays the player for a battle, takes what was used up in it, and closes it. Returns the result and its "stats".
engine::Json Settle(Call& call, Battle& battle, const engine::Json& endRecord);

/// Settles the battles that the player has left without an end record. One goes on while he is in its room, such as
/// with another device, unless he begins anew in that same room.
void SettleAbandonedBattles(Call& call, std::string_view newBattlesRoom = {});

}  // namespace backend
