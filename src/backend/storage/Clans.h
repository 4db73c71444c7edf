#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

class Players;
class Scores;

/// A clan, which has at least one member.
struct Clan {
    std::int64_t Commander() const { return members.at(0); }

    std::int64_t id = 0;
    std::string name;
    std::string image;
    std::vector<std::int64_t> members;  ///< those who still play come first, then the oldest; the first commands
};

/// A player's application to a clan.
struct ClanApplication {
    std::int64_t id, playerId, clanId, createTime;
};

/// The tables of clans, their members and the applications. It also updates the clans' scores, and has the client of a
/// player who joins or leaves reload the profile. The rules for who may do what are in community/ClanRules.h.
class Clans {
public:
    Clans(Database& database, Players& players, Scores& scores);

    std::optional<Clan> Find(std::int64_t clanId);
    std::optional<Clan> Of(std::int64_t playerId);
    /// Whether a clan has a name that looks like this one but for letter case.
    bool HasOneLike(std::string_view name);
    /// The clans whose name contains the text, the shortest names first. Letter case does not count.
    std::vector<Clan> Search(std::string_view text, std::int64_t count);

    /// Returns the new clan's id, which no other clan has ever had.
    std::int64_t Create(std::string_view name, std::string_view image, std::int64_t founderId);
    /// The player's own applications are hidden from now on, and deleted when the player leaves the clan.
    void AddMember(std::int64_t clanId, std::int64_t playerId);
    /// Also removes a clan that has no members left.
    void RemoveMember(std::int64_t playerId);
    /// Sums up the scores of the player's clan again, if they have one.
    void RecountClanOf(std::int64_t playerId);

    bool HasApplied(std::int64_t playerId, std::int64_t clanId);
    void AddApplication(std::int64_t playerId, std::int64_t clanId, std::int64_t now);
    /// The applications of players who have no clan, oldest first.
    std::vector<ClanApplication> ApplicationsTo(std::int64_t clanId);
    std::optional<ClanApplication> FindApplication(std::int64_t applicationId);
    void RemoveApplication(std::int64_t applicationId);

private:
    std::optional<Clan> FirstOf(const std::vector<Row>& ids);

    Database& _database;
    Players& _players;
    Scores& _scores;
};

}  // namespace backend
