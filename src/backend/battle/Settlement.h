#pragma once
#include "backend/Call.h"

namespace backend {

/// How long the battle has lasted by the server's clock. One that seems to begin later than now, since that clock was
/// set back, has lasted its time.
double SecondsSinceStart(const World& world, const Battle& battle);

/// Pays the player for a battle, takes what was used up in it, and closes it. Returns the result and its "stats".
engine::Json Settle(Call& call, Battle& battle, const engine::Json& endRecord);

/// Settles the battle that the player has left without an end record, if there is one.
void SettleAbandonedBattle(Call& call);

}  // namespace backend
