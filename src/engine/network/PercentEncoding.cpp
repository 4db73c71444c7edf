#include "engine/network/PercentEncoding.h"

#include <charconv>
#include <optional>

namespace engine {

namespace {

bool IsUnreserved(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9') ||
           letter == '-' || letter == '.' || letter == '_' || letter == '~';
}

/// The byte that a text beginning with "%XX" stands for.
std::optional<char> ReadEscape(std::string_view text) {
    if (text.size() < 3 || text[0] != '%') return {};
    unsigned char byte = 0;
    if (std::from_chars(text.data() + 1, text.data() + 3, byte, 16).ptr != text.data() + 3) return {};
    return char(byte);
}

}  // namespace

std::string PercentEncode(std::string_view text) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string encoded;
    encoded.reserve(text.size());
    for (char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        if (IsUnreserved(letter)) encoded += letter;
        else encoded += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
    }
    return encoded;
}

std::string PercentDecode(std::string_view text) {
    std::string decoded;
    decoded.reserve(text.size());
    while (!text.empty()) {
        const auto escaped = ReadEscape(text);
        decoded += escaped.value_or(text[0] == '+' ? ' ' : text[0]);
        text.remove_prefix(escaped ? 3 : 1);
    }
    return decoded;
}

}  // namespace engine
