/*
 * Reads containers out of JSON dictionaries and text out of a player's bytes. The Try functions do
 * the conversion and report failure; the Extract functions wrap them and put an empty container in
 * its place.
 */
#include "game/common/data/CollectionExtensions.h"

#include "game/common/data/PhotonExtensions.h"
#include "game/common/logging/Log.h"

using engine::Json;
using Novaru::Core::Analysis::Log;

namespace CollectionExtensions {

void LogMissingValue(std::string_view key) {
    Log::Error(fmt::format("Dictionary parsing error. No value with key '{}'", key));
}

bool TryExtractOList(const Json& dict, std::string_view key, Json& output) {
    const Json& node = dict[key];
    if (!node.IsArray() && !node.IsObject()) return false;
    Json::List items = node.Items();
    // A node is either a list or a dictionary, so one of the two sources adds nothing: {"x": 1,
    // "y": 2} becomes [1, 2], and its keys are lost.
    for (const auto& [name, value] : node.Members()) items.push_back(value);
    output = Json::Array(std::move(items));
    return true;
}

Json ExtractOList(const Json& dict, std::string_view key) {
    Json list;
    return TryExtractOList(dict, key, list) ? list : Json::Array();
}

bool TryExtractODictionary(const Json& dict, std::string_view key, Json& output) {
    // NOLINTNEXTLINE(performance-unnecessary-copy-initialization): `output` may be `dict` itself
    const Json node = dict[key];
    if (!node.IsArray() && !node.IsObject()) return false;
    output = node.IsObject() ? node : Json::Object();
    // Does nothing for a dictionary; the list [7, 8] becomes {"0": 7, "1": 8}.
    for (std::size_t index = 0; index < node.Items().size(); ++index) output.Set(std::to_string(index), node[index]);
    return true;
}

Json ExtractODictionary(const Json& dict, std::string_view key) {
    Json dictionary;
    return TryExtractODictionary(dict, key, dictionary) ? dictionary : Json::Object();
}

std::optional<std::string> StringFromPhotonBytes(std::span<const std::uint8_t> bytes, int& index) {
    try {
        // The length must be read first: this moves `index` to the first character, where Take
        // begins.
        const int length = PhotonExtensions::Deserialize(1, bytes, index).front();
        const auto letters = PhotonExtensions::Take(length, bytes, index);
        return engine::FromCharacters(engine::ToCharacters(std::string(letters.begin(), letters.end())));
    } catch (const std::out_of_range& failure) {
        Log::Error(fmt::format("Exception: {}\n{}", failure.what(), __func__));
        return std::nullopt;
    }
}

}  // namespace CollectionExtensions
