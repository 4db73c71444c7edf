#pragma once
#include "engine/core/Enum.h"
#include "engine/data/Json.h"
#include "engine/text/Strings.h"

// Conversions of a JSON node to C++ types. Numbers, booleans and their text forms convert into each other; halves round
// to even, and a value out of range fails. A failed conversion returns false and leaves `output` unchanged.

bool ConvertJson(const engine::Json& node, bool& output);
bool ConvertJson(const engine::Json& node, int& output);
bool ConvertJson(const engine::Json& node, std::int64_t& output);
bool ConvertJson(const engine::Json& node, std::uint64_t& output);
bool ConvertJson(const engine::Json& node, float& output);
bool ConvertJson(const engine::Json& node, double& output);
/// Null is the empty text.
bool ConvertJson(const engine::Json& node, std::string& output);
/// The elements of a list; null has none.
bool ConvertJson(const engine::Json& node, engine::Json::List& output);
/// The entries of a dictionary; null has none.
bool ConvertJson(const engine::Json& node, engine::Json::Map& output);
/// Copies any node. An output that is a list or a dictionary accepts only that kind, or null.
bool ConvertJson(const engine::Json& node, engine::Json& output);

/// An enumerator's name in any letter case, or a number, which need not have a name.
template <engine::NamedEnum Enum> std::optional<Enum> ParseEnum(std::string_view text) {
    if (const auto named = engine::FromNameIgnoringCase<Enum>(engine::Trim(text))) return named;
    auto number = engine::ParseInteger<std::underlying_type_t<Enum>>(text);
    return number ? std::optional(Enum(*number)) : std::nullopt;
}

template <engine::NamedEnum Enum> bool ConvertJson(const engine::Json& node, Enum& output) {
    std::string text;
    const auto value = ConvertJson(node, text) ? ParseEnum<Enum>(text) : std::nullopt;
    if (value) output = *value;
    return value.has_value();
}

/// Names the node's kind for log messages: "list", "text" and so on.
std::string_view KindNameOf(const engine::Json& node);
void LogWrongValue(std::string_view key, const engine::Json& node, std::string_view expected);
template <class Expected> void LogWrongValue(std::string_view key, const engine::Json& node) {
    LogWrongValue(key, node, std::same_as<Expected, std::string> ? "text" : engine::NameOfType<Expected>());
}
