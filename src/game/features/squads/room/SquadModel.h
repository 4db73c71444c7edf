#pragma once
#include "game/features/squads/room/PhotonPlayerModel.h"

/// One squad: its members in the order they came, its captain, and whether all are ready. It follows every value of the
/// members' records until it is destroyed.
class SquadModel : public engine::Object {
public:
    using Player = std::shared_ptr<PhotonPlayerModel>;
    using PlayerDelegate = engine::Event<Player>;

    /// Does not change when that member is removed.
    const Player& Captain() const { return _captain; }
    std::vector<Player> Players() const { return _players; }
    bool IsAllPlayersReady() const { return _isAllPlayersReady; }
    bool ContainsPlayer(int id) const { return GetPlayerByID(id) != nullptr; }
    /// Null if there is no such member.
    Player GetPlayerByID(int id) const;

    void AddPlayer(const Player& player);
    void RemovePlayer(int id);
    /// Copies the record's values into the member with its id, who keeps the social identity that he was added with.
    void UpdatePlayer(const Player& incoming);
    void SetCaptain(int id);

    PlayerDelegate OnAddPlayer, OnRemovePlayer, OnPlayerUpdated, OnCaptainChanged;
    engine::Event<bool> IsAllPlayersReadyChanged;

private:
    void LinkPlayer(const Player& player);
    static void UpdatePlayerAction(PhotonPlayerModel& member, const PhotonPlayerModel& incoming);
    void InvokeOnPlayerUpdate(const Player& player) { OnPlayerUpdated.Raise(player); }
    void CheckSquadReadiness();

    Player _captain;
    std::vector<Player> _players;
    bool _isAllPlayersReady = false;
};
using PhotonPlayerModelSquad = SquadModel;
