#pragma once
#include "game/ads/TypeAdsService.h"

/// Decides which advertisements a player sees, and through which network.
class ThirdPartyAdsManager {
public:
    /// Replaces what the network had.
    virtual void AddInterstitialAdsSetting(Novaru::Core::Enums::TypeAdsService network, engine::Json settings) = 0;

protected:
    ~ThirdPartyAdsManager() = default;
};
