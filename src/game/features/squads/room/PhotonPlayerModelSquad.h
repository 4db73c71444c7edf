#pragma once
#include "game/features/squads/model/SquadModel.h"
#include "game/features/squads/room/PhotonPlayerModel.h"

/// A squad that follows every value of its members' records.
class PhotonPlayerModelSquad : public SquadModel<PhotonPlayerModel> {
protected:
    void LinkPlayer(const Player& player) override;
    /// A member keeps the social identity that he was added with.
    void UpdatePlayerAction(PhotonPlayerModel& member, const PhotonPlayerModel& incoming) override;
};
