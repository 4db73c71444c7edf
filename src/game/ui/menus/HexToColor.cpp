/*
 * Strips the prefixes and checks the length before ui::ReadHex parses the digits; the way back
 * cuts the code from HelpTools to its first six digits.
 */
#include "game/ui/menus/HexToColor.h"

#include <stdexcept>

#include "game/common/math/HelpTools.h"

namespace Rozar::HexToColor {

static constexpr std::size_t RGB_DIGITS = 6, RGBA_DIGITS = 8;

ui::Color hexToColor(std::string hex) {
    for (const std::string_view prefix : {"0x", "#"})
        while (hex.contains(prefix)) hex.erase(hex.find(prefix), prefix.size());

    ui::Color color;
    // Only a length of exactly eight keeps the alpha. Other longer text is cut to six digits, so
    // "FF80007" is read as FF8000.
    if (hex.size() < RGB_DIGITS || !ui::ReadHex(color, hex.size() == RGBA_DIGITS ? hex : hex.substr(0, RGB_DIGITS)))
        throw std::invalid_argument("not a hexadecimal colour: " + hex);
    return color;
}

std::string colorToHex(const ui::Color& color) { return HelpTools::ToColorCodeString(color, "").substr(0, RGB_DIGITS); }

}  // namespace Rozar::HexToColor
