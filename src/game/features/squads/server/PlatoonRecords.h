#pragma once
#include "game/features/squads/room/PhotonPlayerModel.h"

/// An invitation into a squad.
struct SquadInvite {
    /// Reads an entry of "PlayerPlatoonData/platoonsInfo". None if it is accepted already, if a key is missing or
    /// unreadable, or if it was not created after that Unix time.
    static std::optional<SquadInvite> Read(const engine::Json& entry, double createdAfter);

    std::shared_ptr<PhotonPlayerModel> fromPlayer;
    int squadID = 0;
};

/// A squad as the game server reports it.
struct PlatoonRecord {
    /// None without a usable id. A player who cannot be read is left out.
    static std::optional<PlatoonRecord> Read(const engine::Json& platoon);

    int id = 0;
    std::optional<int> ownerId;
    std::vector<int> playerIds;  // the owner's comes first
};
