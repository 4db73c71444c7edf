#pragma once
#include "engine/graphics/Screen.h"

/// Leaves the full screen for a window as large as the game is on a web page.
inline void GoWindow() {
    constexpr int WIDTH = 960, HEIGHT = 600;
    engine::Screen::Current().SetResolution(WIDTH, HEIGHT, false);
}
