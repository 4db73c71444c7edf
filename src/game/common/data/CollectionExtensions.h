#pragma once
#include <span>

#include "game/common/data/JsonConversion.h"
#include "game/common/random/RandomTools.h"

/// Typed reading from the dictionaries of a JSON tree, and random items of lists.
namespace CollectionExtensions {

void LogMissingValue(std::string_view key);

/// Reads the value under `key` into `output`. If it is missing or does not convert (see ConvertJson), `output` is
/// unchanged and the result is false. With `necessary`, that is logged, except for a value that is no enumerator.
template <class T> bool Extract(const engine::Json& dict, std::string_view key, T& output, bool necessary = true) {
    const engine::Json* node = dict.Find(key);
    if (!node) {
        if (necessary) LogMissingValue(key);
        return false;
    }
    if (ConvertJson(*node, output)) return true;
    if (necessary && !std::is_enum_v<T>) LogWrongValue<T>(key, *node);
    return false;
}

/// Returns the converted value under the key, or the default, without logging.
template <class T> T ExtractOrDefault(const engine::Json& dict, std::string_view key, T defaultValue = {}) {
    Extract(dict, key, defaultValue, false);
    return defaultValue;
}

/// Copies the elements of a list, or the values of a dictionary, into a new list.
bool TryExtractOList(const engine::Json& dict, std::string_view key, engine::Json& output);
/// Like TryExtractOList, but returns an empty list on failure.
engine::Json ExtractOList(const engine::Json& dict, std::string_view key);
/// Reads a dictionary, or converts a list to one with the keys "0", "1" and so on.
bool TryExtractODictionary(const engine::Json& dict, std::string_view key, engine::Json& output);
/// Like TryExtractODictionary, but returns an empty dictionary on failure.
engine::Json ExtractODictionary(const engine::Json& dict, std::string_view key);

inline std::string ToJsonString(const engine::Json& node) { return node.ToText(); }

/// Returns a random index into the list; 0 for an empty list.
template <class List> int GetRandomItemIndex(const List& source) {
    return MiscToolsCommon::random.Next(int(std::size(source)));
}
/// Throws for an empty list.
template <class List> auto GetRandomItem(const List& source) { return source.at(GetRandomItemIndex(source)); }
template <class List> auto GetRandomItemOrDefault(const List& source) {
    return std::empty(source) ? typename List::value_type{} : GetRandomItem(source);
}

template <class Map, class Key> auto GetValueOrDefault(const Map& source, const Key& key) {
    return source.contains(key) ? source.at(key) : std::remove_cvref_t<decltype(source.at(key))>{};
}

/// Reads a text from data that another player sent: a big-endian int32 length, then the characters. Advances `index`
/// past them. Logs and returns none if the data holds no such text.
std::optional<std::string> StringFromPhotonBytes(std::span<const std::uint8_t> bytes, int& index);

}  // namespace CollectionExtensions
