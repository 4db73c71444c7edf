#pragma once
#include <memory>

class PhotonPlayerModel;

/// A view that shows the local player's squad.
class SquadView {
public:
    using Player = std::shared_ptr<PhotonPlayerModel>;

    virtual void OnAddPlayer(const Player& player) = 0;
    virtual void OnRemovePlayer(const Player& player) = 0;
    virtual void OnCaptainChanged(const Player& newCaptain) = 0;
    virtual void OnPlayerUpdate(const Player& player) = 0;
    /// Forgets all players that are shown.
    virtual void Reset() = 0;

protected:
    ~SquadView() = default;
};
