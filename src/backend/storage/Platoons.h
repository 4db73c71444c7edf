#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// A squad, as the wire calls it.
struct Platoon {
    std::int64_t id = 0;  ///< never used twice
    std::int64_t owner = 0;
    std::vector<std::int64_t> players;  ///< in the order they came, without the owner
};

/// An invitation, as the invited player is told of it.
struct PlatoonInvitation {
    std::int64_t platoonId = 0, owner = 0, createTime = 0;
};

/// The tables of platoons, their players and their invitations. A player is in one platoon at most. Each change is
/// noted for the players whom it concerns, until TakeNews is called for them. All times are Unix seconds.
class Platoons {
public:
    /// Needs the table of Players.
    explicit Platoons(Database& database);

    std::optional<Platoon> Find(std::int64_t platoonId);
    std::optional<Platoon> Of(std::int64_t playerId);
    std::vector<std::int64_t> AllPlayers();

    /// These two first take the player out of his present platoon.
    void Create(std::int64_t owner);
    void Join(std::int64_t platoonId, std::int64_t playerId);
    /// An owner's leaving ends the platoon.
    void Leave(std::int64_t playerId);

    /// Replaces an older invitation of that player into that platoon.
    void Invite(std::int64_t platoonId, std::int64_t playerId, std::int64_t now);
    /// Removes the invitation; false if there was none, or if it was made before that time.
    bool TakeInvitation(std::int64_t platoonId, std::int64_t playerId, std::int64_t madeSince);
    /// The invitations since that time that no earlier call has returned.
    std::vector<PlatoonInvitation> TakeUntoldInvitations(std::int64_t playerId, std::int64_t madeSince);

    /// Makes the next TakeNews return true if the player is in a platoon, since a client that starts knows nothing of
    /// it.
    void NoteLogin(std::int64_t playerId);
    /// Whether anything has changed for the player since the last call.
    bool TakeNews(std::int64_t playerId);

    /// Takes the time at which the player was last in a room.
    void NoteInRoom(std::int64_t playerId, std::int64_t time);
    /// Ends the platoons of which no player has been in a room or sent a request after that time.
    void EndIdle(std::int64_t since);
    /// Takes out each player who left a battle open and has done neither after that time, if another player of his
    /// platoon has.
    void RemoveMissing(std::int64_t since);

private:
    void AddPlayer(std::int64_t platoonId, std::int64_t playerId);
    void End(std::int64_t platoonId);
    void NoteChange(std::int64_t platoonId);

    Database& _database;
};

}  // namespace backend
