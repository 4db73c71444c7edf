#pragma once
#include <cstdint>

#include "backend/World.h"

/// How every answer describes a player or a clan to other players.
namespace backend {

/// Its "score" is the player's whole experience.
engine::Json PlayerRecord(World& world, std::int64_t playerId);
/// Its "score" is the sum of the members' whole experience.
engine::Json ClanRecord(World& world, const Clan& clan);
/// The profile's "ClanInfo": the player's clan with their "rank" in it, or an empty object.
engine::Json ClanInfoOf(World& world, std::int64_t playerId);

/// A score within the 32 bits in which clients read it.
int WireScore(std::int64_t score);

}  // namespace backend
