#pragma once
#include "engine/Engine.h"
#include "engine/text/Format.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Engine {

/// Thrown for options that the game cannot use. The message names the place and the reason.
struct OptionsError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// A separate reader for the section under the key; none if the key is missing.
std::optional<JsonPrefs> FindSection(const JsonPrefs& options, std::string_view key);

/// Runs a read, and rethrows its failure as an OptionsError whose text begins with the place.
template <class Read> auto ReadAt(std::string_view place, Read read) {
    try {
        return read();
    } catch (const std::exception& failure) {
        throw OptionsError(fmt::format("{}: {}", place, failure.what()));
    }
}
/// Reads each element of the list under the key, if there is one. A failure names the element: "tanks[3]: why".
void ForEachEntry(const JsonPrefs& prefs, std::string_view key, const std::function<void(const engine::Json&)>& read);

/// One record for each element of the list under the key, made from a reader over it or from the element itself.
template <class Record> std::vector<Record> GetListOfTypeOrEmpty(const JsonPrefs& prefs, std::string_view key) {
    std::vector<Record> records;
    ForEachEntry(prefs, key, [&](const engine::Json& entry) {
        if constexpr (std::constructible_from<Record, JsonPrefs>) records.emplace_back(JsonPrefs(entry));
        else records.emplace_back(entry);
    });
    return records;
}

/// The elements of the list under the key, each converted. One that does not convert is an error.
template <class T> std::vector<T> GetValues(const JsonPrefs& prefs, std::string_view key) {
    std::vector<T> values;
    ForEachEntry(prefs, key, [&](const engine::Json& entry) {
        if (!ConvertJson(entry, values.emplace_back())) throw OptionsError("the value is of the wrong kind");
    });
    return values;
}

/// The text of each element of the list under the key; it never fails.
std::vector<std::string> GetTexts(const JsonPrefs& prefs, std::string_view key);
/// The text of each member of the object under the key; it never fails.
std::map<std::string, std::string> GetTextsByName(const JsonPrefs& prefs, std::string_view key);

/// The value under the key, converted. It is an error if it is missing or does not convert.
template <class T> T GetRequired(const engine::Json& record, std::string_view key) {
    T value{};
    if (!CollectionExtensions::Extract(record, key, value, false))
        throw OptionsError(engine::Format("'{0}' is missing or has a value that it cannot have", key));
    return value;
}

/// Returns the element if it is a JSON object, and throws otherwise.
const engine::Json& RequireObject(const engine::Json& entry);

/// Adds a record to a map; a duplicate key is an error.
template <class Map, class Key, class Value> void AddUnique(Map& map, const Key& key, Value value) {
    if (map.contains(key)) throw OptionsError(engine::Format("'{0}' is there twice", key));
    if constexpr (requires { map.Add(key, std::move(value)); }) map.Add(key, std::move(value));
    else map.emplace(key, std::move(value));
}

/// The options write most flags as integers.
bool GetFlag(const JsonPrefs& prefs, std::string_view key);
/// The options name the values of an enumeration in lower case where they are keys.
template <engine::NamedEnum Enum> std::string KeyOf(Enum value) { return engine::ToLowerAscii(engine::NameOf(value)); }
/// A number of decimal digits and nothing else: no sign, no blanks.
template <std::integral T> std::optional<T> ParseDigits(std::string_view text) {
    return text.find_first_not_of("0123456789") == text.npos ? engine::ParseInteger<T>(text) : std::nullopt;
}

}  // namespace Novaru::Core::Engine
