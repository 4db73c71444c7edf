#pragma once

namespace engine {

/// What one count of the mouse adds to `Axis::MouseX` or `Axis::MouseY`.
inline constexpr float MOUSE_UNITS_PER_COUNT = .0375f;

}  // namespace engine
