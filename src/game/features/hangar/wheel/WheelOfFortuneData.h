#pragma once
#include "engine/Engine.h"

/// The player's turns at the wheel of fortune.
class WheelOfFortuneData {
public:
    /// Initialises the wheel for one visit to the hangar; cancelling the token ends its work.
    virtual void Init(engine::CancelToken token) = 0;

    bool isAppInFocus = true;

protected:
    ~WheelOfFortuneData() = default;
};
