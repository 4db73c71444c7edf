#pragma once
#include "engine/text/Format.h"
#include "game/common/data/JsonConversion.h"

/// The names of enumerators as words, and back.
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

/// Whether the two sets of games have one in common.
template <engine::NamedEnum Games> constexpr bool IsGame(Games source, Games requiredMode) {
    return (std::to_underlying(source) & std::to_underlying(requiredMode)) != 0;
}

/// From a number, or from names in any letter case that commas combine. Throws std::invalid_argument for all else.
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
