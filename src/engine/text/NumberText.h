#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// What numbers are written with.
struct NumberSymbols {
    std::string decimalPoint = ".";
    std::string groupSeparator = ",";
    std::string minus = "-";
    std::size_t lowestGroupSize = 3;
    std::size_t groupSize = 3;
};

/// A number with the precision that it came in: a float has 7 digits, a double 15.
using Number = std::variant<std::int64_t, std::uint64_t, float, double>;

/// Writes a number in a form. Halves round away from zero.
///   ""  or "G"     1234.5, 1E+15      "F1"  1234.5       "N0"  1,235       "D3"  007       "X2"  0A
///   "0.0#", "#,0", "+0.00;-0.00"      "0" is a digit, "#" a digit that is needed, ";" begins the form of negatives
std::string FormatNumber(Number number, std::string_view form = {}, const NumberSymbols& symbols = {});

}  // namespace engine
