#pragma once
#include "engine/graphics/Screen.h"

/// Switches from full screen to a window of the size that the game has on a web page.
inline void GoWindow() {
    constexpr int WIDTH = 960, HEIGHT = 600;
    engine::Screen::Current().SetResolution(WIDTH, HEIGHT, false);
}
