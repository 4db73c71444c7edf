#pragma once
#include "engine/Engine.h"

/// The player's turns at the wheel of fortune.
class WheelOfFortuneData {
public:
    /// Begins its work for one hangar, and ends it with the token.
    virtual void Init(engine::CancelToken token) = 0;

    bool isAppInFocus = true;

protected:
    ~WheelOfFortuneData() = default;
};
