#pragma once
#include <cstdint>

#include "backend/storage/Database.h"
#include "engine/data/Json.h"

namespace backend {

class World;
struct Account;

/// The weekly tournament: when the running week ends, who has fought in it, and its prizes.
/// The prizes and two switches for trying them out are the options' section "TournamentAwards".
class Tournament {
public:
    explicit Tournament(World& world);

    /// The Monday, 00:00 UTC, at which the running week ends. It does not move back with the server's
    /// date, unless that was weeks ahead.
    std::int64_t EndTime();
    /// Lets the player win this week's prizes.
    void NoteEndedBattle(std::int64_t playerId);
    /// Pays the prizes and starts the present week, if the end has come. No account may be loaded meanwhile.
    void CloseWeekIfOver();

    /// Gives a new account the world's prize for "newAccountPlace", if the options name one.
    void Welcome(Account& account);
    /// Whether there are prizes of which the player has not taken note.
    static bool HasAnnouncement(const Account& account);
    /// Whether one of them was won since the last `Announce`.
    static bool HasNewAnnouncement(const Account& account);
    /// What the client shows as "weeklyAwards": at the start of a run all prizes of which the player has not taken
    /// note, though no more than three times, and later only new ones. Null without any, or if the options set
    /// "isAnnounced" to false.
    engine::Json Announce(Account& account, bool isStartOfRun) const;
    /// Forgets the announcement of the prize with this id, which the player has seen. Does nothing for any other id.
    static void Acknowledge(Account& account, std::int64_t id);

private:
    const engine::Json& Rules() const;
    bool HasFought(std::int64_t playerId);
    std::int64_t LastFighterOf(std::string_view area);
    void PayBoard(std::string_view area);
    void Pay(Account& winner, std::string_view area, std::int64_t place);

    World& _world;
};

}  // namespace backend
