#pragma once
#include "game/features/loading/NovaruSplashScreen.h"

/// While it exists, the player stays on the page: no tap, no Back key and no captain leads away from it. Message boxes
/// still answer.
class Busy {
public:
    Busy() { NovaruSplashScreen::SetInputBlocked(true); }
    Busy(const Busy&) = delete;
    ~Busy() { NovaruSplashScreen::SetInputBlocked(false); }

    static bool IsOn() { return NovaruSplashScreen::IsInputBlocked(); }
};
