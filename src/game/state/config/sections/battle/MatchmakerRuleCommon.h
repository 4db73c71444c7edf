#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Matchmaker::Common {

/// A room's group relative to the player's, from two below to two above.
NAMED_ENUM(BotChanceKey, int, beforeLastRoomChance, lastRoomChance, normalRoomChance, nextRoomChance,
           afterNextRoomChance)

/// The weights by which a room is drawn for a player with few enough battles, and for each kind of bot.
struct MatchmakerRuleCommon {
    using Chances = std::map<BotChanceKey, int>;

    explicit MatchmakerRuleCommon(const JsonPrefs& rule);
    /// All five weights; with a prefix their keys read like "targetBotLastRoomChance".
    static Chances GetChancesDict(const JsonPrefs& rule, std::string_view prefix);

    int BattlesLimit;
    Chances RoomChances;
    Chances TargetBotRoomChances;
    Chances FighterBotRoomChances;
    Chances AgressorBotRoomChances;
};

}  // namespace Novaru::Core::Matchmaker::Common
