#pragma once

#include "engine/Engine.h"

namespace Novaru::Core::Enums {
/// How eagerly a bot fights.
NAMED_ENUM(BotBehaviours, int, Target, Fighter, Agressor, Tutorial)
}  // namespace Novaru::Core::Enums

namespace Matchmaking {

/// The weights by which a room's level and its bots are drawn, for players with fewer battles than its limit.
struct MatchmakerRule {
    using BotChances = std::map<Novaru::Core::Enums::BotBehaviours, int>;

    /// From one entry of the options' "rules". A missing key reads as 0.
    static MatchmakerRule FromDictionary(const engine::Json& dictionary);
    std::string ToString() const;

    int battlesLimit = 0;
    // The weights of a room from two levels below the player's group to two above.
    int beforeLastChance = 0, lastChance = 0, normalChance = 0, nextChance = 0, afterNextChance = 0;
    /// By the player's group minus the room's level.
    std::map<int, BotChances> botTypeChances;
};

}  // namespace Matchmaking
