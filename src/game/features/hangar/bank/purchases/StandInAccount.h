#pragma once
#include "platform/store/StandInStore.h"

class GameData;
class ProfileInfo;

/// Supplies the stand-in store with the game's catalogue and prices, the buyer's id and the time.
class StandInAccount : public engine::Service, public platform::IStandInAccount {
public:
    std::optional<platform::BillingProduct> FindProduct(std::string_view productId) const override;
    std::string Buyer() const override;
    std::int64_t UnixTime() const override;

private:
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
};
