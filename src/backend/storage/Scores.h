#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

// The periods and areas of the boards, named as on the wire.
inline constexpr std::string_view WEEK = "week", ALL_TIME = "allTime";
inline constexpr std::string_view WORLD = "world", CLANS = "clans";

/// A row of a board. The entrant is a player, or in the area "clans" a clan.
struct Standing {
    std::int64_t entrant = 0;
    std::int64_t score = 0;
    std::int64_t place = 0;
};

/// The table of scores, with a row for each entrant on each board. Of equal scores the lower id ranks first.
class Scores {
public:
    explicit Scores(Database& database);

    /// Updates the player's scores to this total experience, and returns whether it has changed. The experience that a
    /// new account starts with is not counted as earned.
    bool SetExperience(std::int64_t playerId, std::int64_t experience);
    void SetClanScore(std::string_view period, std::int64_t clanId, std::int64_t score);
    void RemoveClan(std::int64_t clanId);
    void ResetWeek();

    /// 0 if the entrant is not on that board.
    std::int64_t ScoreOf(std::string_view period, std::string_view area, std::int64_t entrant);
    std::vector<Standing> Best(std::string_view period, std::string_view area, std::int64_t count);
    std::optional<Standing> Find(std::string_view period, std::string_view area, std::int64_t entrant);

private:
    void Put(std::string_view period, std::string_view area, std::int64_t entrant, std::int64_t score);

    Database& _database;
};

}  // namespace backend
