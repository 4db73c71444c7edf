#pragma once
#include "engine/Engine.h"
#include "game/common/ads/AdsType.h"
#include "game/common/ads/GamePlacementID.h"

/// One advertising network.
class ThirdPartyAdsService {
public:
    virtual bool IsInitialized() const = 0;
    virtual bool HasAdContentForGamePlacement(Novaru::Core::Enums::GamePlacementID placement,
                                              Novaru::Core::Enums::AdsType type) const = 0;

protected:
    ~ThirdPartyAdsService() = default;
};
