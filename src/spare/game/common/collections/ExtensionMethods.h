#pragma once
#include <any>

#include "engine/Engine.h"
#include "engine/text/Format.h"
#include "game/common/data/JsonConversion.h"

/// Small tools for data, texts and lists. Those for scene objects are in HierarchyExtensions.h.
namespace NV::ExtensionMethods {

// ---- JSON

/// Like CollectionExtensions::Extract, but never logs a missing key, and logs every value that does not convert.
template <class T> bool Extract(const engine::Json& dict, std::string_view key, T& output) {
    const engine::Json* node = dict.Find(key);
    if (!node) return false;
    if (ConvertJson(*node, output)) return true;
    LogWrongValue<T>(key, *node);
    return false;
}
template <class T> T ExtractOrDefault(const engine::Json& dict, std::string_view key, T defaultValue = {}) {
    Extract(dict, key, defaultValue);
    return defaultValue;
}
inline std::string Serialize(const engine::Json& value) { return value.ToText(); }

// ---- texts

/// Formats every entry of a map as "key: value", followed by the separator.
template <class Map> std::string DebugString(const Map& dictionary, std::string_view separator = "\n") {
    std::string text;
    for (const auto& [key, value] : dictionary) text += engine::Format("{0}: {1}{2}", key, value, separator);
    return text;
}
inline bool IsNullOrEmpty(std::string_view value) { return value.empty(); }
/// Joins the lines from `startIndex` on, each after a line break; a negative `maxCount` means all of them.
std::string Concat(const std::vector<std::string>& lines, std::size_t startIndex = 5, int maxCount = -1);
/// Formats each value on a line of its own, with its kind.
std::string ToFullString(const engine::Json::List& objects);
/// Formats a list's values on one line: "1, a, null".
std::string ToStringFull(const engine::Json& data);

/// Formats a duration as "05:07", or as "01:01:40" from one hour on.
std::string ToTime(int seconds);
inline std::string ToTime(float seconds) { return ToTime(engine::ToInt(seconds)); }
/// Pads a value below 10 with a leading "0".
std::string TimeFormat(int value);
/// Formats a time of day as "07:05:09".
std::string GetTimeString(engine::LocalTime time);

// ---- numbers, colours, angles in degrees

/// Rounds to `power` decimal places; halves go to the even neighbour.
float Round(float value, int power);
/// Converts a colour channel from 0..1 to 0..255, truncating.
inline int ToColor(float channel) { return engine::ToInt(channel * 255); }
/// Formats a colour as "#FF7F00".
std::string ToHex(const glm::vec4& color);
/// The vector's signed angle, measured counter-clockwise from straight up.
float AngleSigned(const glm::vec2& vector);
float AngleSigned(const glm::vec3& from, const glm::vec3& to, const glm::vec3& normal);

// ---- lists

template <class Items, class Condition, class Action> void DoIf(Items&& sequence, Condition condition, Action action) {
    for (auto&& item : sequence)
        if (std::invoke(condition, item)) std::invoke(action, item);
}
template <class Items, class Action> void Do(Items&& sequence, Action action) {
    std::ranges::for_each(sequence, action);
}

/// Throws for an empty list.
template <class List> auto GetRandom(const List& items) {
    return items.at(engine::Random::Current().Range(0, int(items.size())));
}

/// An untyped parameter list; the receiver knows which types to expect.
using Parameters = std::vector<std::any>;

/// Returns the parameter with this index among those of type T; none if there are fewer.
template <class T> auto* FindParameter(auto& parameters, int index) {
    for (auto& parameter : parameters)
        if (auto* value = std::any_cast<T>(&parameter); value && index-- == 0) return value;
    return decltype(std::any_cast<T>(parameters.data())){};
}
template <class T> T Get(const Parameters& parameters, int index = 0) {
    const T* found = FindParameter<T>(parameters, index);
    return found ? *found : T{};
}
template <class T> bool Set(Parameters& parameters, T value, int index = 0) {
    T* found = FindParameter<T>(parameters, index);
    if (found) *found = std::move(value);
    return found != nullptr;
}
template <class T> T RandomElement(const Parameters& parameters) {
    return parameters.empty() ? T{} : std::any_cast<T>(GetRandom(parameters));
}

}  // namespace NV::ExtensionMethods
