#include "engine/text/Strings.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>

#include "engine/text/PlainNumber.h"

namespace engine {
namespace {

bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }
char Lower(char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter; }
char Upper(char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter; }

UChar32 TakeLastCharacter(std::string_view& text) {
    const std::string_view tail = text.substr(text.size() - std::min<std::size_t>(text.size(), U8_MAX_LENGTH));
    auto start = std::int32_t(tail.size());
    UChar32 character = 0;
    U8_PREV_OR_FFFD(reinterpret_cast<const std::uint8_t*>(tail.data()), 0, start, character);
    text.remove_suffix(tail.size() - std::size_t(start));
    return character;
}

/// The standard library reads no plus sign.
std::string_view WithoutPlus(std::string_view text) {
    return text.starts_with('+') && !text.starts_with("+-") ? text.substr(1) : text;
}

template <class T> std::optional<T> ReadWhole(std::string_view text) {
    T value{};
    return ReadPlainNumber(value, text) ? std::optional(value) : std::nullopt;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    for (auto rest = text; !rest.empty() && u_isUWhiteSpace(UChar32(TakeCharacter(rest)));) text = rest;
    for (auto rest = text; !rest.empty() && u_isUWhiteSpace(TakeLastCharacter(rest));) text = rest;
    return text;
}

std::vector<std::string_view> Split(std::string_view text, char separator, EmptyParts empty) {
    std::vector<std::string_view> parts;
    for (std::size_t begin = 0; begin <= text.size();) {
        auto end = std::min(text.find(separator, begin), text.size());
        if (end > begin || empty == EmptyParts::Keep) parts.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return parts;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    for (auto found = text.find(what); found != text.npos && !what.empty(); found = text.find(what)) {
        result.append(text.substr(0, found)).append(with);
        text.remove_prefix(found + what.size());
    }
    return result.append(text);
}

std::string ToLowerAscii(std::string_view text) {
    std::string result(text);
    std::ranges::transform(result, result.begin(), Lower);
    return result;
}

std::string ToUpperAscii(std::string_view text) {
    std::string result(text);
    std::ranges::transform(result, result.begin(), Upper);
    return result;
}

bool EqualsIgnoringCase(std::string_view first, std::string_view second) {
    return std::ranges::equal(first, second, {}, Lower, Lower);
}

char32_t TakeCharacter(std::string_view& text) {
    std::size_t length = 0;
    UChar32 character = 0;
    // NOLINTNEXTLINE(bugprone-inc-dec-in-conditions): inside ICU's macro
    U8_NEXT_OR_FFFD(reinterpret_cast<const std::uint8_t*>(&text.at(0)), length, text.size(), character);
    text.remove_prefix(length);
    return char32_t(character);
}

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters += TakeCharacter(text);
    return characters;
}

std::string FromCharacters(std::u32string_view characters) {
    std::string text;
    for (char32_t character : characters) {
        std::uint8_t bytes[U8_MAX_LENGTH];
        std::size_t length = 0;
        U8_APPEND_UNSAFE(bytes, length, character);
        text.append(bytes, bytes + length);
    }
    return text;
}

std::string_view FirstCharacters(std::string_view text, std::size_t count) {
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); --count) TakeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

std::optional<bool> ParseBool(std::string_view text) {
    if (EqualsIgnoringCase(Trim(text), "true")) return true;
    if (EqualsIgnoringCase(Trim(text), "false")) return false;
    return std::nullopt;
}

std::optional<std::int64_t> ParseSigned(std::string_view text) {
    return ReadWhole<std::int64_t>(WithoutPlus(Trim(text)));
}

std::optional<std::uint64_t> ParseUnsigned(std::string_view text) {
    return ReadWhole<std::uint64_t>(WithoutPlus(Trim(text)));
}

std::optional<double> ParseNumber(std::string_view text) {
    std::string plain;
    bool hasDigit = false, isInWholePart = true;
    for (char letter : WithoutPlus(Trim(text))) {
        if (letter == ',' && hasDigit && isInWholePart) continue;
        if (!IsDigit(letter) && !std::string_view("+-.eE").contains(letter)) return std::nullopt;
        hasDigit |= IsDigit(letter);
        isInWholePart &= IsDigit(letter) || letter == '-';
        plain += letter;
    }
    return ReadWhole<double>(plain);
}

}  // namespace engine
