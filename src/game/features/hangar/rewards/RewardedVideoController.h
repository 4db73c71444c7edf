#pragma once
#include "engine/Engine.h"

/// Shows rewarded video advertisements.
class RewardedVideoController {
public:
    /// Shows a video that doubles the last battle's reward.
    virtual void BtnAfterBattleScreenOnOnClick() = 0;
    /// Shows a video that pays for a module's delivery.
    virtual void BtnDeliveryOnClick() = 0;

protected:
    ~RewardedVideoController() = default;
};
