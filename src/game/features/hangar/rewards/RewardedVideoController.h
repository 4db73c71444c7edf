#pragma once
#include "engine/Engine.h"

/// Shows the videos that earn the player something.
class RewardedVideoController {
public:
    /// For double the reward of the last battle.
    virtual void BtnAfterBattleScreenOnOnClick() = 0;
    /// For a free delivery of a module.
    virtual void BtnDeliveryOnClick() = 0;

protected:
    ~RewardedVideoController() = default;
};
