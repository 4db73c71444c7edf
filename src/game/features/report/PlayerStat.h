#pragma once
#include <string>

/// One player's row of the score table.
struct PlayerStat {
    int playerId = 0;  // the actor number, or a bot's id
    int teamId = 0;
    int playerLevel = 0;
    std::string playerName{};
    std::string countryCode{};  // empty when the player hides the flag
    bool vip = false;
    int profileId = 0;  // identifies a player who comes back under another playerId
    std::string clanName{};
    bool isBot = false;

    int deaths = 0;
    int kills = 0;
    int score = 0;
};
