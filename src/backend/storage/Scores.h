#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/storage/Database.h"
#include "backend/storage/Players.h"

namespace backend {

// The periods and areas of the boards, named as on the wire.
inline constexpr std::string_view WEEK = "week", ALL_TIME = "allTime";
inline constexpr std::string_view WORLD = "world", COUNTRY = "country", REGION = "region", CITY = "city",
                                  CLANS = "clans";

/// The group that a board ranks: an area and, within it, one country, region or city.
struct Pool {
    std::string_view area;
    std::string key{};   ///< tells apart two regions of the same name
    std::string name{};  ///< what players see
};

/// The pools in which a player with that home stands: the world, and as much of the home as is known.
std::vector<Pool> PoolsOf(const Home& home);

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
    /// Moves the player's scores to the boards of that home.
    void Move(std::int64_t playerId, const Home& home);
    void SetClanScore(std::string_view period, std::int64_t clanId, std::int64_t score);
    void RemoveClan(std::int64_t clanId);
    void ResetWeek();

    /// 0 if the entrant is not on that board.
    std::int64_t ScoreOf(std::string_view period, std::string_view area, std::int64_t entrant);
    std::vector<Standing> Best(std::string_view period, const Pool& pool, std::int64_t count);
    std::optional<Standing> Find(std::string_view period, const Pool& pool, std::int64_t entrant);
    /// The pools of an area that have at least one entrant.
    std::vector<Pool> PoolsIn(std::string_view area);

private:
    void Put(std::string_view period, const Pool& pool, std::int64_t entrant, std::int64_t score);

    Database& _database;
};

}  // namespace backend
