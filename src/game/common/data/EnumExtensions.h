#pragma once
#include "engine/text/Format.h"
#include "game/common/data/JsonConversion.h"

/// Converts enumerators to readable text, and text to enumerators.
namespace EnumExtensions {

std::string SplitIntoWords(std::string_view name, bool firstWordBeginUpperCase);
std::string Abbreviate(std::string_view name);

/// EndBattleCause is "End Battle Cause", UIPage "UI Page", Level2 "Level 2".
template <engine::NamedEnum Enum> std::string ToFriendlyString(Enum source, bool firstWordBeginUpperCase = false) {
    return SplitIntoWords(engine::ToText(source), firstWordBeginUpperCase);
}
/// DeathMatch is "DM", teamDeathmatch "tD".
template <engine::NamedEnum Enum> std::string ToAbbreviationString(Enum source) {
    return Abbreviate(engine::ToText(source));
}

/// Whether the two sets of games overlap.
template <engine::NamedEnum Games> constexpr bool IsGame(Games source, Games requiredMode) {
    return (std::to_underlying(source) & std::to_underlying(requiredMode)) != 0;
}

/// Parses a number, or comma-separated names in any letter case, whose values are combined. Throws
/// std::invalid_argument for any other text.
template <engine::NamedEnum Enum> Enum ToEnum(const auto& value) {
    const std::string text = engine::ToText(value);
    std::underlying_type_t<Enum> combined = 0;
    for (const std::string_view name : engine::Split(text, ',')) {
        const std::optional<Enum> flag = ParseEnum<Enum>(name);
        if (!flag) throw std::invalid_argument(fmt::format("'{}' is no {}", text, engine::NameOfType<Enum>()));
        combined |= std::to_underlying(*flag);
    }
    return Enum(combined);
}

}  // namespace EnumExtensions
