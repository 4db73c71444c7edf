#pragma once
#include "engine/Engine.h"
#include "engine/async/Task.h"
#include "game/common/ads/AdsType.h"
#include "game/common/ads/GamePlacementID.h"
#include "game/state/catalogue/ads/AdsVideoSetting.h"

/// One advertising network.
class ThirdPartyAdsService {
public:
    virtual bool IsInitialized() const = 0;
    virtual bool HasAdContentForGamePlacement(Novaru::Core::Enums::GamePlacementID placement,
                                              Novaru::Core::Enums::AdsType type) const = 0;
    /// Prepares the placement; true if an advertisement can be shown there.
    virtual engine::Task<bool> WarmUpAdPlacementAsync(Novaru::Core::Enums::GamePlacementID,
                                                      Novaru::Core::Enums::AdsType) {
        return Refusal();
    }
    /// True if the advertisement was shown to its end.
    virtual engine::Task<bool> ShowAdForGamePlacementAsync(Novaru::Core::Enums::GamePlacementID,
                                                           Novaru::Core::Enums::AdsType) {
        return Refusal();
    }

    /// As the game server has set the network up; none before it is initialised.
    std::optional<::AdsVideoSetting> AdsVideoSetting;

protected:
    ~ThirdPartyAdsService() = default;

private:
    static engine::Task<bool> Refusal() { co_return false; }
};
