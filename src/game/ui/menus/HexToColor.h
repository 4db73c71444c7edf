#pragma once
#include <string>

#include "engine/interface/look/Color.h"

/// Converts between colours and hexadecimal text.
namespace Rozar::HexToColor {

/// Reads RRGGBB or RRGGBBAA, ignoring every "0x" and "#". Throws std::invalid_argument for other text.
ui::Color hexToColor(std::string hex);
/// RRGGBB in upper case, without the alpha.
std::string colorToHex(const ui::Color& color);

}  // namespace Rozar::HexToColor
