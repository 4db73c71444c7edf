#pragma once
#include <memory>

/// Whatever shows the local player's squad.
template <class PlayerModel> class SquadView {
public:
    using Player = std::shared_ptr<PlayerModel>;

    virtual void OnAddPlayer(const Player& player) = 0;
    virtual void OnRemovePlayer(const Player& player) = 0;
    virtual void OnCaptainChanged(const Player& newCaptain) = 0;
    virtual void OnPlayerUpdate(const Player& player) = 0;
    /// Forgets all players that are shown.
    virtual void Reset() = 0;

protected:
    ~SquadView() = default;
};
