#pragma once
#include <span>

#include "game/common/data/JsonConversion.h"
#include "game/common/random/RandomTools.h"

/// Typed reading from the dictionaries of a JSON tree, and random items of lists.
namespace CollectionExtensions {

void LogMissingValue(std::string_view key);

/// Stores the value under the key if it converts (see ConvertJson), else leaves the output alone and answers false.
/// Where the value is necessary that is logged, but never for a name that an enumeration lacks.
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

/// A new list of the elements of a list, or of the values of a dictionary.
bool TryExtractOList(const engine::Json& dict, std::string_view key, engine::Json& output);
/// Like TryExtractOList, but returns an empty list on failure.
engine::Json ExtractOList(const engine::Json& dict, std::string_view key);
/// The dictionary, or one of a list's elements under "0", "1" and so on.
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

/// A text after its length, a big-endian int32, in the bytes of another player. The index moves past what was read.
/// None, and a line in the log, if the bytes do not hold it.
std::optional<std::string> StringFromPhotonBytes(std::span<const std::uint8_t> bytes, int& index);

}  // namespace CollectionExtensions
