/*
 * Declares enumerations together with the text of their enumerators, so that names and numbers can
 * be converted into each other. The macro turns the list into a string, and ReadEnum parses it
 * during compilation into an array of names and values. The lookups search that array in the order
 * of declaration.
 */
#pragma once
#include <array>
#include <cstdint>
#include <optional>

#include "engine/core/Type.h"

/// An enumeration whose names matter at run time:
/// NAMED_ENUM(Fruit, int, Apple = 3, Pear) in a namespace, NAMED_ENUM_MEMBER(...) inside a class.
#define NAMED_ENUM(Name, Type, ...) ENGINE_ENUM(, Name, Type, __VA_ARGS__)
#define NAMED_ENUM_MEMBER(Name, Type, ...) ENGINE_ENUM(friend, Name, Type, __VA_ARGS__)
// Inside a class, EnumeratorsOf has to be a friend: a call with only the enumerator as its
// argument finds it there, whereas a member would need the class's name.
#define ENGINE_ENUM(Friend, Name, Type, ...) \
    enum class Name : Type { __VA_ARGS__ };  \
    Friend constexpr std::string_view EnumeratorsOf(Name) { return #__VA_ARGS__; }

namespace engine {

/// One enumerator.
struct EnumEntry {
    std::string_view name;
    std::int64_t value;
};

/// Reads "Apple = 3, Pear" while compiling.
template <std::size_t Count> consteval std::array<EnumEntry, Count> ReadEnum(std::string_view text) {
    auto trim = [](std::string_view part) {
        while (part.starts_with(' ')) part.remove_prefix(1);
        while (part.ends_with(' ')) part.remove_suffix(1);
        return part;
    };
    std::array<EnumEntry, Count> entries{};
    std::int64_t next = 0;
    for (auto& entry : entries) {
        auto part = text.substr(0, text.find(','));
        // The last part has no comma behind it, so the step is limited to what is left.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        auto equals = part.find('=');
        if (equals != part.npos) {
            auto digits = trim(part.substr(equals + 1));
            bool isNegative = digits.starts_with('-');
            next = 0;
            for (char digit : digits.substr(isNegative)) {
                // A throw that is reached in a consteval function stops the compilation.
                if (digit < '0' || digit > '9') throw "the value of an enumerator must be a plain decimal number";
                next = next * 10 + (digit - '0');
            }
            if (isNegative) next = -next;
        }
        // As in the language, an enumerator without a number follows the one before: "Apple = 3,
        // Pear" gives 3 and 4.
        entry = {trim(part.substr(0, equals)), next++};
    }
    return entries;
}

template <class E> concept NamedEnum = requires(E value) { EnumeratorsOf(value); };

/// Compiled only in the files that use them.
template <NamedEnum E> inline constexpr auto ENUM_ENTRIES =
    ReadEnum<std::size_t(std::ranges::count(EnumeratorsOf(E{}), ',')) + 1>(EnumeratorsOf(E{}));
template <NamedEnum E> constexpr const auto& EntriesOf(E) { return ENUM_ENTRIES<E>; }

/// Empty for a number that has no name.
template <NamedEnum E> constexpr std::string_view NameOf(E value) {
    // If two enumerators share a value, the first one declared gives the name.
    for (auto& entry : EntriesOf(value))
        if (entry.value == std::int64_t(value)) return entry.name;
    return {};
}
template <NamedEnum E> constexpr std::optional<E> FromName(std::string_view name) {
    for (auto& entry : EntriesOf(E{}))
        if (entry.name == name) return E(entry.value);
    return {};
}
/// For numbers from outside: one that has no name is refused.
template <NamedEnum E> constexpr std::optional<E> FromNumber(std::int64_t number) {
    // Compared in 64 bits before the cast, which could otherwise shorten a number to a valid one:
    // 259 would become 3 in an 8-bit enumeration.
    for (auto& entry : EntriesOf(E{}))
        if (entry.value == number) return E(number);
    return {};
}
template <NamedEnum E> constexpr auto ValuesOf() {
    std::array<E, EntriesOf(E{}).size()> values{};
    std::ranges::transform(EntriesOf(E{}), values.begin(), [](auto& entry) { return E(entry.value); });
    return values;
}

}  // namespace engine
