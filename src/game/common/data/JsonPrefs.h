#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

namespace Novaru::Core::Prices::Common {
struct Price;
}

/// Reads the options and the server's answers by paths such as "data/0/status", which begin at the current group. A
/// value that is missing or does not convert gives the default. Copying a reader is cheap; each copy has a group of its
/// own.
class JsonPrefs {
public:
    JsonPrefs() = default;
    explicit JsonPrefs(engine::Json data);
    /// Parses the text. Invalid JSON is logged and gives an empty reader, whose reads return their defaults.
    explicit JsonPrefs(std::string_view json);
    explicit JsonPrefs(const std::string& json) : JsonPrefs(std::string_view(json)) {}
    explicit JsonPrefs(const char* json) : JsonPrefs(std::string_view(json)) {}

    /// The whole tree, whatever the current group is.
    std::string ToString() const;
    /// The whole tree if it is a dictionary, else null.
    engine::Json GetDataAsDictionary() const;

    /// The keys, or the indices, of the current group's lists and dictionaries.
    std::vector<std::string> ChildGroups() const;
    /// The keys, or the indices, of the current group's plain values.
    std::vector<std::string> ChildKeys() const;
    /// The last name of the current group's path; empty at the root.
    std::string Group() const;
    /// Enters a group, even one that does not exist. Each name of the path needs an EndGroup of its own.
    void BeginGroup(std::string_view prefix);
    void EndGroup();

    /// Whether the path exists, even if its value is null.
    bool Contains(std::string_view key) const;
    engine::Json Value(std::string_view key, engine::Json defaultValue = {}) const;

    // A value that is null gives false, 0 or an empty text, not the default.
    bool ValueBool(std::string_view key, bool defaultValue = false) const;
    std::string ValueString(std::string_view key, std::string_view defaultValue = {}) const;
    int ValueInt(std::string_view key, int defaultValue = 0) const;
    std::int64_t ValueLong(std::string_view key, std::int64_t defaultValue = 0) const;
    float ValueFloat(std::string_view key, float defaultValue = 0) const;
    double ValueDouble(std::string_view key, double defaultValue = 0) const;

    /// Without a default, a missing list is returned as an empty one.
    engine::Json ValueObjectList(std::string_view key) const;
    engine::Json ValueObjectList(std::string_view key, engine::Json defaultValue) const;
    /// Without a default, a missing dictionary is returned as an empty one.
    engine::Json ValueObjectDict(std::string_view key) const;
    engine::Json ValueObjectDict(std::string_view key, engine::Json defaultValue) const;

    /// Returns none unless the value is a dictionary with a "currency". Throws for a currency that is neither a name
    /// nor a number.
    std::optional<Novaru::Core::Prices::Common::Price> ValuePrice(std::string_view key) const;
    std::optional<Novaru::Core::Prices::Common::Price> ValuePriceCommon(std::string_view key) const;

private:
    static bool TestKey(std::string_view key);
    const engine::Json* LValue(std::string_view key) const;
    std::vector<std::string> Children(bool containers) const;
    template <class T> T Read(std::string_view key, T defaultValue) const;
    void ResolveGroup();

    engine::Json _data;
    engine::Json _root;  // of the current group; null where that does not exist
    std::vector<std::string> _prefix;
};
