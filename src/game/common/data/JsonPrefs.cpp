/*
 * Finds values in a JSON tree by path and converts them. The whole tree stays in _data, _prefix
 * holds the names of the current group, and _root is the node they lead to, so _root must be
 * resolved again after each change of _prefix. Readers look up a node from _root through LValue,
 * and the plain ones then use ConvertJson, falling back to the default if there is no node or it
 * does not fit.
 */
#include "game/common/data/JsonPrefs.h"

#include "game/common/data/JsonConversion.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/common/prices/Price.h"

using engine::Json;
using Novaru::Core::Analysis::Log;
using namespace Novaru::Core::Prices::Common;

namespace {

bool IsContainer(const Json& node) { return node.IsArray() || node.IsObject(); }

const Json* ChildOf(const Json& node, std::string_view name) {
    if (!node.IsArray()) return node.Find(name);
    // A name that is no number becomes -1 and so finds nothing in a list, as does an index past
    // the end.
    const int index = engine::ParseInteger(name).value_or(-1);
    return index >= 0 && index < std::ssize(node.Items()) ? &node.Items()[index] : nullptr;
}

std::vector<std::string_view> NamesOf(std::string_view path) {
    // Dropping empty parts makes "data//0/" the same path as "data/0".
    return engine::Split(path, '/', engine::EmptyParts::Drop);
}

// Once a name is not found, the node stays null for the rest of the path. Without names the result
// is the start itself, so the key "/" means the current group. The pointer leads into `start` and
// must not outlive it.
const Json* Resolve(const Json& start, const auto& names) {
    const Json* node = &start;
    for (std::string_view name : names)
        if (node) node = ChildOf(*node, name);
    return node;
}

}  // namespace

// _root copies _data, which therefore has to be declared before it.
JsonPrefs::JsonPrefs(Json data) : _data(std::move(data)), _root(_data) {}

JsonPrefs::JsonPrefs(std::string_view json) {
    try {
        _root = _data = Json::Parse(json);
    } catch (const engine::JsonError& error) {
        Log::Error(fmt::format("JsonPrefs: Can't deserialize JSON data, error: {}", error.what()), true);
    }
    // Reached after a failed parse too, as both members are then still null; the valid text "null"
    // is logged here as well.
    if (_data.IsNull()) Log::Error("JsonPrefs: Deserialized data is null, " + ExcerptWithoutSecrets(json), true);
}

std::string JsonPrefs::ToString() const { return _data.ToText(); }

Json JsonPrefs::GetDataAsDictionary() const { return _data.IsObject() ? _data : Json(); }

std::vector<std::string> JsonPrefs::ChildGroups() const { return Children(true); }

std::vector<std::string> JsonPrefs::ChildKeys() const { return Children(false); }

// Only one loop finds anything, as the group is a dictionary or a list. For {"a": 1, "b": [2]},
// true gives "b" and false gives "a".
std::vector<std::string> JsonPrefs::Children(bool containers) const {
    std::vector<std::string> names;
    for (const auto& [name, child] : _root.Members())
        if (IsContainer(child) == containers) names.push_back(name);
    for (std::size_t index = 0; index < _root.Items().size(); ++index)
        if (IsContainer(_root[index]) == containers) names.push_back(std::to_string(index));
    return names;
}

std::string JsonPrefs::Group() const { return _prefix.empty() ? "" : _prefix.back(); }

void JsonPrefs::BeginGroup(std::string_view prefix) {
    // An empty prefix adds no name, so an EndGroup after it would leave the outer group.
    if (!TestKey(prefix)) return;
    for (std::string_view name : NamesOf(prefix)) _prefix.emplace_back(name);
    ResolveGroup();
}

void JsonPrefs::EndGroup() {
    if (_prefix.empty()) return;
    _prefix.pop_back();
    ResolveGroup();
}

void JsonPrefs::ResolveGroup() {
    // Starts from _data, not _root, because _root holds nothing above the current group. This also
    // brings the reader back from a group that does not exist.
    const Json* group = Resolve(_data, _prefix);
    _root = group ? *group : Json();
}

bool JsonPrefs::TestKey(std::string_view key) {
    if (key.empty()) Log::Error("JsonPrefs: Can't read empty or null key!");
    return !key.empty();
}

const Json* JsonPrefs::LValue(std::string_view key) const {
    if (!TestKey(key)) return nullptr;
    // A slash always separates names, so an entry whose own key contains one cannot be reached.
    return key.contains('/') ? Resolve(_root, NamesOf(key)) : ChildOf(_root, key);
}

bool JsonPrefs::Contains(std::string_view key) const { return LValue(key) != nullptr; }

Json JsonPrefs::Value(std::string_view key, Json defaultValue) const {
    const Json* node = LValue(key);
    return node ? *node : defaultValue;
}

template <class T> T JsonPrefs::Read(std::string_view key, T defaultValue) const {
    const Json* node = LValue(key);
    // Null has to be caught here, since ConvertJson rejects it for numbers and booleans and the
    // default would be returned.
    if (node && node->IsNull()) return {};
    // The result can be ignored: a failed conversion leaves defaultValue as it was.
    if (node) ConvertJson(*node, defaultValue);
    return defaultValue;
}

bool JsonPrefs::ValueBool(std::string_view key, bool defaultValue) const { return Read(key, defaultValue); }

int JsonPrefs::ValueInt(std::string_view key, int defaultValue) const { return Read(key, defaultValue); }

std::int64_t JsonPrefs::ValueLong(std::string_view key, std::int64_t defaultValue) const {
    return Read(key, defaultValue);
}

float JsonPrefs::ValueFloat(std::string_view key, float defaultValue) const { return Read(key, defaultValue); }

double JsonPrefs::ValueDouble(std::string_view key, double defaultValue) const {
    const Json* node = LValue(key);
    if (!node) return defaultValue;
    double value = 0;
    if (node->IsNull() || ConvertJson(*node, value)) return value;
    // A text that did not convert gets a second try with a decimal point for each comma, so "1,5"
    // is read as 1.5.
    return engine::ParseNumber(engine::Replace(node->StringOr(""), ",", ".")).value_or(defaultValue);
}

std::string JsonPrefs::ValueString(std::string_view key, std::string_view defaultValue) const {
    const Json* node = LValue(key);
    std::string text(defaultValue);
    // Only lists and dictionaries fail to convert to text. They give the name of their kind, such
    // as "list", and not the default.
    if (node && !ConvertJson(*node, text)) return std::string(KindNameOf(*node));
    return text;
}

Json JsonPrefs::ValueObjectList(std::string_view key) const { return ValueObjectList(key, Json::Array()); }

Json JsonPrefs::ValueObjectList(std::string_view key, Json defaultValue) const {
    Json node = Value(key);
    // Null or a value of another kind gives the default too, unlike null in the plain readers.
    return node.IsArray() ? node : defaultValue;
}

Json JsonPrefs::ValueObjectDict(std::string_view key) const { return ValueObjectDict(key, Json::Object()); }

Json JsonPrefs::ValueObjectDict(std::string_view key, Json defaultValue) const {
    Json node = Value(key);
    return node.IsObject() ? node : defaultValue;
}

std::optional<Price> JsonPrefs::ValuePrice(std::string_view key) const {
    // A reader of its own, so the names below are looked up inside the price whatever the current
    // group is.
    const JsonPrefs price(ValueObjectDict(key));
    const std::string currencyName = price.ValueString("currency");
    if (currencyName.empty()) return std::nullopt;
    const auto currency = ParseEnum<PriceCurrency>(currencyName);
    if (!currency)
        throw std::invalid_argument(fmt::format("the price '{}' has the unknown currency '{}'", key, currencyName));
    // A missing "value" gives a price of 0. {"currency": "3", "value": "20"} gives 20 of the
    // currency numbered 3, whether or not that number has a name.
    return Price(price.ValueInt("value"), *currency);
}

std::optional<Price> JsonPrefs::ValuePriceCommon(std::string_view key) const { return ValuePrice(key); }
