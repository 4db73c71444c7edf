#pragma once
#include <charconv>
#include <string_view>

namespace engine {

/// Reads a text that is nothing but a number as programs write it: no white space, no plus sign. False if it is not.
template <class Number> bool ReadPlainNumber(Number& number, std::string_view text) {
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end();
}

}  // namespace engine
