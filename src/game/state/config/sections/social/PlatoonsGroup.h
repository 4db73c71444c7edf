#pragma once
#include "game/common/prices/Price.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The rules of squads.
class PlatoonsGroup : public GameDataItemOf<PlatoonsGroup> {
public:
    PlatoonsGroup() : GameDataItemOf("Platoons") {}
    bool TakePrefs(JsonPrefs& options) override;

    bool IsEnabled = false;
    bool IsOnlyFriends = false;
    int RoomLevel = 0;
    int PlayerLevel = 0;  // from which a player may open a squad
    int MaxPlayers = 0;
    std::int64_t Lifetime = 0;
    std::int64_t WaitingTime = 0;
    std::string ComparePlayerLvl;
    std::optional<Prices::Common::Price> Price;
};

}  // namespace Novaru::Core::Engine
