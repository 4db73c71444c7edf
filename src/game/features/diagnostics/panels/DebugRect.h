#pragma once

/// A rectangle of a debug panel, in pixels right and down from the screen's upper left corner.
struct DebugRect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const DebugRect&) const = default;
};
