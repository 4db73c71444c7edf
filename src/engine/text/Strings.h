#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Enum.h"

/// Work on UTF-8 texts that is the same in every culture.
namespace engine {

/// Without the white space at both ends.
std::string_view Trim(std::string_view text);

/// Whether a split keeps what lies between two neighbouring separators.
enum class EmptyParts { Keep, Drop };
/// The parts point into the text.
std::vector<std::string_view> Split(std::string_view text, char separator, EmptyParts empty = EmptyParts::Keep);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

/// For names and keys: only the letters A to Z have a case here. A player's text needs a Culture.
std::string ToLowerAscii(std::string_view text);
std::string ToUpperAscii(std::string_view text);
bool EqualsIgnoringCase(std::string_view first, std::string_view second);
template <NamedEnum E> std::optional<E> FromNameIgnoringCase(std::string_view name) {
    for (const EnumEntry& entry : EntriesOf(E{}))
        if (EqualsIgnoringCase(entry.name, name)) return E(entry.value);
    return {};
}

/// Takes the first character off a text that has one. Here and below, bytes that are no UTF-8 read as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
std::u32string ToCharacters(std::string_view text);
std::string FromCharacters(std::u32string_view characters);
/// At most `count` characters from the start of the text.
std::string_view FirstCharacters(std::string_view text, std::size_t count);

/// "true" or "false" in any letter case. All parsers ignore white space around the text.
std::optional<bool> ParseBool(std::string_view text);
/// A sign and decimal digits, within the range of the result.
std::optional<std::int64_t> ParseSigned(std::string_view text);
std::optional<std::uint64_t> ParseUnsigned(std::string_view text);
template <std::integral T = int> std::optional<T> ParseInteger(std::string_view text) {
    if constexpr (std::same_as<T, std::uint64_t>) {
        return ParseUnsigned(text);
    } else {
        auto number = ParseSigned(text);
        return number && std::in_range<T>(*number) ? std::optional(T(*number)) : std::nullopt;
    }
}
/// A sign, digits that "," may group, a fraction after "." and an exponent: "-1,500.25e2".
std::optional<double> ParseNumber(std::string_view text);

}  // namespace engine
