/*
 * Writes numbers by way of decimal digits: a value becomes a digit string with the position of its
 * point, is rounded there, and is then laid out with the symbols of a culture. The form selects
 * the layout, either a letter with an optional count or a pattern with placeholders. Rounding
 * comes before the sign and the choice of a zero section, because a small number may turn into
 * zero.
 */
#include "engine/text/NumberText.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/text/Strings.h"

namespace engine {
namespace {

// Floating-point values are cut to the digits their type can be relied on to hold, so 0.1 does not
// show its binary error. Twenty digits hold the largest 64-bit integer, so integers are not
// rounded by default.
constexpr int FLOAT_DIGITS = 7, DOUBLE_DIGITS = 15, INTEGER_DIGITS = 20;
constexpr int DEFAULT_DECIMALS = 2;
// 0.0001 is still written plainly, 0.00001 as "1E-05".
constexpr int LOWEST_PLAIN_EXPONENT = -4;

/// A number as decimal digits without zeros at the end: 120.5 is "1205" with 3 of them before the point.
struct Decimal {
    bool isNegative = false;
    std::string digits;
    // It may exceed the number of digits, as in 1200 ("12" and 4), or be negative, as in 0.0012
    // ("12" and -2).
    int beforePoint = 0;
    int precision = INTEGER_DIGITS;

    bool IsZero() const { return digits.empty(); }
    void DropLastZeros() { digits.erase(digits.find_last_not_of('0') + 1); }
    // Positions outside the stored digits read as zero, which supplies both the dropped zeros and
    // the leading ones.
    char DigitAt(int index) const { return index >= 0 && index < std::ssize(digits) ? digits[index] : '0'; }

    // Rounds the magnitude, a half upwards, to this many leading digits. The count may be zero or
    // negative: 0.5 with none kept becomes 1, while 0.05 with -1 becomes zero.
    void KeepDigits(int count) {
        if (count >= std::ssize(digits)) return;
        const bool roundsUp = DigitAt(count) >= '5';
        digits.resize(std::max(count, 0));
        if (!roundsUp) return DropLastZeros();
        // Nines at the end would carry, so they are dropped and the digit before them grows: "196"
        // cut to two digits becomes "2". If nothing but nines was kept, as when 9.96 is cut to two
        // digits, the number becomes "1" with the point one place further right: 10.
        digits.erase(digits.find_last_not_of('9') + 1);
        if (!digits.empty()) {
            ++digits.back();
            return;
        }
        digits = "1";
        ++beforePoint;
    }
};

template <std::integral T> Decimal ToDecimal(T number) {
    Decimal decimal{.isNegative = std::cmp_less(number, 0), .digits = std::to_string(number)};
    // The sign is cut from the text, since the lowest integer has no positive counterpart to
    // negate to.
    if (decimal.isNegative) decimal.digits.erase(0, 1);
    // The length must be taken before the zeros are dropped, or 1200 would turn into 12.
    decimal.beforePoint = int(decimal.digits.size());
    decimal.DropLastZeros();
    return decimal;
}

template <std::floating_point T> Decimal ToDecimal(T number) {
    const int precision = std::same_as<T, float> ? FLOAT_DIGITS : DOUBLE_DIGITS;
    // One digit stands before the point, so this yields exactly `precision` digits. The float 0.1
    // gives "1.000000e-01", hence the digit "1" with none before the point.
    const std::string scientific = fmt::format("{:.{}e}", double(std::abs(number)), precision - 1);
    const auto exponent = scientific.find('e');
    Decimal decimal{.isNegative = number < 0,
                    .digits = Replace(scientific.substr(0, exponent), ".", ""),
                    .beforePoint = std::stoi(scientific.substr(exponent + 1)) + 1,
                    .precision = precision};
    decimal.DropLastZeros();
    return decimal;
}

/// How many digits stand on each side of the point.
struct Shape {
    int leastWhole = 1;
    int leastDecimals = 0;
    int mostDecimals = 0;
    bool isGrouped = false;
};

bool BeginsGroup(std::size_t digitsToTheRight, const NumberSymbols& symbols) {
    // With a lowest group of 3 and further groups of 2, separators stand where 3, 5 or 7 digits
    // follow: 1,23,45,678. The group size must not be zero.
    return digitsToTheRight >= symbols.lowestGroupSize &&
           (digitsToTheRight - symbols.lowestGroupSize) % symbols.groupSize == 0;
}

/// Rounds the number to the shape and writes it without its sign.
std::string WriteDigits(Decimal& number, const Shape& shape, const NumberSymbols& symbols) {
    number.KeepDigits(number.beforePoint + shape.mostDecimals);
    // A number rounded to zero forgets its old point; otherwise 0.001 without decimals would still
    // be written as "0.00".
    if (number.IsZero()) number.beforePoint = 0;

    std::string text;
    for (int left = std::max(number.beforePoint, shape.leastWhole); left > 0; --left) {
        // The index is negative while the number is shorter than the least width, which pads with
        // zeros: 5 in "D3" gives "005".
        text += number.DigitAt(number.beforePoint - left);
        if (shape.isGrouped && BeginsGroup(left - 1, symbols)) text += symbols.groupSeparator;
    }
    const int decimals = std::max(int(number.digits.size()) - number.beforePoint, shape.leastDecimals);
    if (decimals > 0) text += symbols.decimalPoint;
    for (int index = 0; index < decimals; ++index) text += number.DigitAt(number.beforePoint + index);
    return text;
}

std::string SignOf(const Decimal& number, const NumberSymbols& symbols) {
    return number.isNegative && !number.IsZero() ? symbols.minus : "";
}

std::string Write(Decimal number, const Shape& shape, const NumberSymbols& symbols) {
    // The digits come first because writing them rounds the number, and the sign depends on the
    // result: -0.001 in "F2" is "0.00", not "-0.00".
    const std::string digits = WriteDigits(number, shape, symbols);
    return SignOf(number, symbols) + digits;
}

std::string WriteGeneral(Decimal number, int precision, const NumberSymbols& symbols) {
    number.KeepDigits(precision);
    // The digits are already cut, so this limit is just wide enough not to round them again, even
    // at the lowest plain exponent.
    const Shape all{.mostDecimals = precision - LOWEST_PLAIN_EXPONENT};
    // Read after rounding, which can raise it: 99.6 in "G2" becomes 100 and is written "1E+02".
    const int exponent = number.beforePoint - 1;
    if (number.IsZero() || (exponent >= LOWEST_PLAIN_EXPONENT && exponent < precision))
        return Write(number, all, symbols);
    number.beforePoint = 1;
    return fmt::format("{}E{:+03}", Write(number, all, symbols), exponent);
}

Shape ShapeOf(std::string_view placeholders) {
    const auto whole = placeholders.substr(0, placeholders.find('.'));
    const auto decimals = placeholders.substr(std::min(whole.size() + 1, placeholders.size()));
    auto countDigits = [](std::string_view part) { return int(part.size() - std::ranges::count(part, ',')); };
    // The digits required begin at the first "0" before the point and end at the last one after
    // it: "#,##0.0#" asks for one whole digit and one or two decimals, grouped. "#.##" asks for no
    // whole digit, so 0.5 becomes ".5".
    return {.leastWhole = countDigits(whole.substr(std::min(whole.find('0'), whole.size()))),
            .leastDecimals = int(decimals.rfind('0') + 1),
            .mostDecimals = countDigits(decimals),
            .isGrouped = whole.contains(',')};
}

/// One section of a pattern: what stands around the placeholders is copied.
std::string WriteSection(Decimal& number, std::string_view section, const NumberSymbols& symbols) {
    const auto begin = section.find_first_of("0#.");
    if (begin == section.npos) return std::string(section);
    // Only the first run of placeholders is filled; whatever follows it is copied as it stands.
    const auto end = std::min(section.find_first_not_of("0#.,", begin), section.size());
    const std::string digits = WriteDigits(number, ShapeOf(section.substr(begin, end - begin)), symbols);
    return fmt::format("{}{}{}", section.substr(0, begin), digits, section.substr(end));
}

std::string WritePattern(Decimal number, std::string_view pattern, const NumberSymbols& symbols) {
    const auto sections = Split(pattern, ';');
    const bool hasOwnSection = number.isNegative && sections.size() > 1;
    // Sections are for positive, negative and zero. This call also rounds the number, so the test
    // for zero below must follow it: 0.001 in "0.0;-0.0;none" gives "none".
    const std::string text = WriteSection(number, sections[hasOwnSection ? 1 : 0], symbols);
    if (number.IsZero()) return WriteSection(number, sections[sections.size() > 2 ? 2 : 0], symbols);
    // A negative section brings its own marks, so -5 in "0;(0)" is "(5)" without a minus.
    return hasOwnSection ? text : SignOf(number, symbols) + text;
}

std::string WriteHexadecimal(std::uint64_t bits, int leastDigits, bool isUpperCase) {
    const std::string text = fmt::format("{:0{}x}", bits, std::max(leastDigits, 1));
    return isUpperCase ? ToUpperAscii(text) : text;
}

template <class T> std::string WriteInForm(T value, std::string_view form, const NumberSymbols& symbols) {
    if constexpr (std::floating_point<T>) {
        // These have no digits for ToDecimal to read, so they must leave before it.
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value < 0 ? symbols.minus + "Infinity" : "Infinity";
    }
    const Decimal number = ToDecimal(value);
    // This must precede substr(1), which throws on an empty form.
    if (form.empty()) return WriteGeneral(number, number.precision, symbols);

    const std::optional<int> count = ParseInteger<std::uint8_t>(form.substr(1));
    // "N0" has a count and "N" takes the default, but the rest of "0.00" is no integer, so it is a
    // pattern. "00" does parse as a count and reaches its pattern through the default case.
    if (form.size() > 1 && !count) return WritePattern(number, form, symbols);
    const int decimals = count.value_or(DEFAULT_DECIMALS);
    switch (ToUpperAscii(form).front()) {
        case 'G': return WriteGeneral(number, count > 0 ? *count : number.precision, symbols);
        case 'D': return Write(number, {.leastWhole = std::max(count.value_or(1), 1)}, symbols);
        case 'F': return Write(number, {.leastDecimals = decimals, .mostDecimals = decimals}, symbols);
        case 'N':
            return Write(number, {.leastDecimals = decimals, .mostDecimals = decimals, .isGrouped = true}, symbols);
        case 'X':
            // A negative integer shows its 64-bit two's complement: -1 gives sixteen "F". The case
            // of the letter decides that of the digits, and a fractional type falls through to the
            // general form.
            if constexpr (std::integral<T>) return WriteHexadecimal(value, count.value_or(1), form.front() == 'X');
            return WriteGeneral(number, number.precision, symbols);
        default: return WritePattern(number, form, symbols);
    }
}

}  // namespace

std::string FormatNumber(Number number, std::string_view form, const NumberSymbols& symbols) {
    return std::visit([&](auto value) { return WriteInForm(value, form, symbols); }, number);
}

}  // namespace engine
