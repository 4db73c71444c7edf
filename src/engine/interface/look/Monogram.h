#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <string_view>

#include "engine/interface/look/Pixels.h"

namespace ui {

/// Writes a line of white text. `height` is that of its letters in pixels, `middle` the middle of its base line. Any
/// thread may call it.
void PaintLine(Pixels& picture, std::string_view text, int height, const glm::ivec2& middle);

/// A square of one colour with a few white letters in its middle. Any thread may call it.
Pixels PaintMonogram(std::string_view letters, std::uint32_t background, int side);

}  // namespace ui
