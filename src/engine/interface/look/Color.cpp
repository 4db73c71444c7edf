#include "engine/interface/look/Color.h"

#include <charconv>
#include <map>
#include <stdexcept>
#include <string>

namespace ui {

namespace {
std::map<std::string, Color, std::less<>> palette;
}

Color::Color(std::string_view name) {
    if (!ReadText(*this, name)) throw std::runtime_error("the palette has no " + std::string(name));
}

bool ReadText(Color& color, std::string_view text) {
    if (text.starts_with('#')) return ReadHex(color, text.substr(1));
    auto found = palette.find(text);
    if (found != palette.end()) color = found->second;
    return found != palette.end();
}

bool ReadText(std::optional<Color>& color, std::string_view text) {
    color.reset();
    return text == "none" || ReadText(color.emplace(), text);
}

bool ReadHex(Color& color, std::string_view digits) {
    std::uint32_t value;
    auto [end, error] = std::from_chars(digits.begin(), digits.end(), value, 16);
    if (error != std::errc{} || end != digits.end()) return false;
    if (digits.size() == 6) value = value << 8 | 255;
    int bits = digits.size() == 4 ? 4 : 8, most = (1 << bits) - 1;
    for (int i = 0; i < 4; ++i) color[i] = float(int(value >> (3 - i) * bits) & most) / float(most);
    return digits.size() == 4 || digits.size() == 6 || digits.size() == 8;
}

void LoadPalette(std::string_view text) {
    while (!text.empty()) {
        auto row = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(row.size() + 1, text.size()));
        auto blank = row.find(' ');
        if (row.empty() || row.starts_with('#')) continue;
        if (blank == row.npos || !ReadText(palette[std::string(row.substr(0, blank))], row.substr(blank + 1)))
            throw std::runtime_error("no colour of the palette: " + std::string(row));
    }
}

}  // namespace ui
