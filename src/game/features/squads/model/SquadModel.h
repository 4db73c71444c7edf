#pragma once
#include "game/features/squads/model/SquadPlayerModel.h"

/// One squad: its members in the order they came, its captain, and whether all are ready.
/// Its subscriptions to the members' records end when it is destroyed.
template <std::derived_from<SquadPlayerModel> PlayerModel> class SquadModel : public engine::Object {
public:
    using Player = std::shared_ptr<PlayerModel>;
    using PlayerDelegate = engine::Event<Player>;

    /// Stays on its record even if that member is removed.
    const Player& Captain() const { return _captain; }
    std::vector<Player> Players() const { return _players; }
    bool IsAllPlayersReady() const { return _isAllPlayersReady; }
    bool ContainsPlayer(int id) const { return GetPlayerByID(id) != nullptr; }

    /// Null if there is no such member.
    Player GetPlayerByID(int id) const {
        const auto found = std::ranges::find(_players, id, &PlayerModel::ID);
        return found == _players.end() ? nullptr : *found;
    }

    void AddPlayer(const Player& player) {
        if (ContainsPlayer(player->ID)) return;
        _players.push_back(player);
        LinkPlayer(player);
        OnAddPlayer.Raise(player);
        CheckSquadReadiness();
    }

    void RemovePlayer(int id) {
        const Player player = GetPlayerByID(id);
        if (!player) return;
        std::erase(_players, player);
        OnRemovePlayer.Raise(player);
        CheckSquadReadiness();
    }

    /// Copies the record's values into the member with its id.
    void UpdatePlayer(const Player& incoming) {
        const Player member = GetPlayerByID(incoming->ID);
        if (!member) return;
        UpdatePlayerAction(*member, *incoming);
        OnPlayerUpdated.Raise(incoming);
    }

    void SetCaptain(int id) {
        if (!ContainsPlayer(id)) return;
        _captain = GetPlayerByID(id);
        OnCaptainChanged.Raise(_captain);
    }

    PlayerDelegate OnAddPlayer, OnRemovePlayer, OnPlayerUpdated, OnCaptainChanged;
    engine::Event<bool> IsAllPlayersReadyChanged;

protected:
    virtual void LinkPlayer(const Player& player) {
        player->NickNameChangedEvent.Add(InvokeOnPlayerUpdate(player));
        player->ReadinessChangedEvent.Add(InvokeOnPlayerUpdate(player));
        player->ReadinessChangedEvent.Add(engine::On<&SquadModel::CheckSquadReadiness>(this));
    }

    virtual void UpdatePlayerAction(PlayerModel& member, const PlayerModel& incoming) {
        member.SetNickName(incoming.NickName());
    }

    /// A listener that raises OnPlayerUpdated. The record keeps it, so it must not keep the record.
    auto InvokeOnPlayerUpdate(const Player& player) {
        return engine::On(this, [this, record = std::weak_ptr(player)] { OnPlayerUpdated.Raise(record.lock()); });
    }

private:
    void CheckSquadReadiness() {
        const bool isAllReady = std::ranges::all_of(_players, &PlayerModel::IsReady);
        if (std::exchange(_isAllPlayersReady, isAllReady) != isAllReady) IsAllPlayersReadyChanged.Raise(isAllReady);
    }

    Player _captain;
    std::vector<Player> _players;
    bool _isAllPlayersReady = false;
};
