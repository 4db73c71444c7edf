#pragma once
#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"

/// The rectangle of an object of the interface in pixels, widened on every side by a margin.
inline ui::Rect ScreenRect(const engine::SceneObject& object, float margin = 0) {
    const ui::Rect rect = ui::RectOf(object);
    const engine::Screen& screen = engine::Screen::Current();
    return {screen.ToPixels(rect.min) - margin, screen.ToPixels(rect.max) + margin};
}
