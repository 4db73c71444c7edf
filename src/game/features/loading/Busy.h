#pragma once
#include "game/features/loading/NovaruSplashScreen.h"

/// Keeps the player on the current page while it exists: taps, the Back key and a squad captain's start of a battle
/// have no effect. Message boxes still work.
class Busy {
public:
    Busy() { NovaruSplashScreen::SetInputBlocked(true); }
    Busy(const Busy&) = delete;
    ~Busy() { NovaruSplashScreen::SetInputBlocked(false); }

    static bool IsOn() { return NovaruSplashScreen::IsInputBlocked(); }
};
