#pragma once
#include <cstdint>
#include <string_view>

#include "engine/interface/look/Pixels.h"

namespace ui {

/// A square of one colour with a few white letters in its middle. Any thread may call it.
Pixels PaintMonogram(std::string_view letters, std::uint32_t background, int side);

}  // namespace ui
