#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/crypto/Digest.h"

namespace backend {

/// Which rooms the players have been in since the server's start, how long, and what they have won there. A player may
/// be in several at once, each with another device. The room server tells it, and the reports of battles are judged by
/// it. All times are Unix seconds. Thread-safe, so that the room server's thread, and with it every battle, waits for
/// no request.
class RoomStays {
public:
    void Enter(std::int64_t playerId, const std::string& roomId, std::int64_t now);
    void Leave(std::int64_t playerId, const std::string& roomId, std::int64_t now);
    /// He has won a pot of the gold rush there.
    void NotePot(std::int64_t playerId, const std::string& roomId, std::int64_t gold);

    /// The name of the room that the player has entered last, unlike all of the server's earlier runs; empty if he has
    /// entered none.
    std::string LastRoomOf(std::int64_t playerId) const;
    /// When he was last in a room: now, if he is in one.
    std::optional<std::int64_t> LastTimeOf(std::int64_t playerId, std::int64_t now) const;
    /// Whether the room is of an earlier run, of which nothing is known.
    bool IsForgotten(const std::string& room) const { return !room.empty() && !room.starts_with(_run); }
    double SecondsIn(const std::string& room, std::int64_t playerId, std::int64_t since, std::int64_t now) const;
    /// Whether he is there now.
    bool IsIn(const std::string& room, std::int64_t playerId) const;
    /// Whether he was ever there together with another player.
    bool HasMetOthers(const std::string& room, std::int64_t playerId) const;
    /// Whether he has won that much there. It counts once.
    bool TakePot(const std::string& room, std::int64_t playerId, std::int64_t gold);

private:
    struct Stay {
        std::string room;
        std::int64_t from = 0, potGold = 0;
        std::optional<std::int64_t> until{};  ///< none while he is there
        bool hasMetOthers = false;
    };
    using Stays = std::vector<Stay>;

    auto* Find(this auto& self, const std::string& room, std::int64_t playerId);

    mutable std::mutex _mutex;
    const std::string _run = engine::RandomSecretHex(4) + " ";
    std::map<std::int64_t, Stays> _stays;                       ///< each player's last few, by the times of entry
    std::map<std::string, std::vector<std::int64_t>> _present;  ///< the players in each room
};

}  // namespace backend
