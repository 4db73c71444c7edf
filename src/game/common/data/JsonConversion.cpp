/*
 * Converts JSON nodes to C++ values in two steps. A helper for the target type returns an
 * optional, which is empty if the node does not fit, and Store writes it to the output only if it
 * holds a value. The container overloads check the node's kind themselves and treat null as empty.
 */
#include "game/common/data/JsonConversion.h"

#include "engine/core/Math.h"
#include "game/common/logging/Log.h"

using engine::Json;
using Novaru::Core::Analysis::Log;

namespace {

template <class T, class Value> bool Store(const std::optional<Value>& value, T& output) {
    if (value) output = T(*value);
    return value.has_value();
}

template <std::integral T> std::optional<T> Rounded(double number) {
    const double whole = engine::Round(number);
    // The limit is one above the largest T, 2147483648 for int. A power of two is exact as a
    // double, whereas the largest int64 is not, hence the strict comparison below. With int,
    // 2147483647.4 rounds down and fits, but 2147483647.5 rounds to the limit and fails. NaN fails
    // both comparisons.
    const double limit = std::ldexp(1.0, std::numeric_limits<T>::digits);
    return whole >= double(std::numeric_limits<T>::min()) && whole < limit ? std::optional(T(whole)) : std::nullopt;
}

template <std::integral T> std::optional<T> ToInteger(const Json& node) {
    if (node.IsBool()) return node.AsBool();
    // The range check keeps the cast from wrapping: -1 does not convert to an unsigned type.
    if (node.IsInteger() && std::in_range<T>(node.AsInteger())) return T(node.AsInteger());
    if (node.IsDouble()) return Rounded<T>(node.AsDouble());
    if (node.IsString()) return engine::ParseInteger<T>(node.AsString());
    return std::nullopt;
}

// Null, lists and dictionaries give no number, so a caller that wants null to mean 0 must test for
// it first.
std::optional<double> ToNumber(const Json& node) {
    if (node.IsBool()) return node.AsBool();
    if (node.IsNumber()) return node.AsDouble();
    if (node.IsString()) return engine::ParseNumber(node.AsString());
    return std::nullopt;
}

std::optional<bool> ToBool(const Json& node) {
    if (node.IsString()) return engine::ParseBool(node.AsString());
    // Any number but 0 is true, so 0.5 is too.
    return ToNumber(node).transform([](double number) { return number != 0; });
}

std::optional<std::string> ToString(const Json& node) {
    if (node.IsBool()) return engine::ToText(node.AsBool());
    if (node.IsInteger()) return std::to_string(node.AsInteger());
    // Narrowed to float before formatting, because 0.1 stored as a float is about 0.1000000015
    // when widened to a double.
    if (node.IsFloat()) return engine::FormatNumber(float(node.AsDouble()));
    if (node.IsDouble()) return engine::FormatNumber(node.AsDouble());
    if (node.IsString() || node.IsNull()) return node.StringOr("");
    return std::nullopt;
}

}  // namespace

bool ConvertJson(const Json& node, bool& output) { return Store(ToBool(node), output); }
bool ConvertJson(const Json& node, int& output) { return Store(ToInteger<int>(node), output); }
bool ConvertJson(const Json& node, std::int64_t& output) { return Store(ToInteger<std::int64_t>(node), output); }
bool ConvertJson(const Json& node, std::uint64_t& output) { return Store(ToInteger<std::uint64_t>(node), output); }
bool ConvertJson(const Json& node, double& output) { return Store(ToNumber(node), output); }
bool ConvertJson(const Json& node, std::string& output) { return Store(ToString(node), output); }

bool ConvertJson(const Json& node, float& output) {
    // A number out of range becomes infinite, but a text with such a number does not convert.
    const auto number = ToNumber(node);
    if (number && node.IsString() && std::isinf(float(*number))) return false;
    return Store(number, output);
}

bool ConvertJson(const Json& node, Json::List& output) {
    if (!node.IsArray() && !node.IsNull()) return false;
    output = node.Items();
    return true;
}

bool ConvertJson(const Json& node, Json::Map& output) {
    if (!node.IsObject() && !node.IsNull()) return false;
    output = node.Members();
    return true;
}

bool ConvertJson(const Json& node, Json& output) {
    // The output's kind before the call decides what is accepted: one that starts as null takes
    // any node, one that starts as an empty list takes only a list or null.
    const bool wantsContainer = output.IsArray() || output.IsObject();
    if (wantsContainer && !node.IsNull() && node.GetKind() != output.GetKind()) return false;
    output = node;
    return true;
}

std::string_view KindNameOf(const Json& node) {
    // The node's kind is the index here, so the names must stay in the order of the kinds.
    constexpr std::array NAMES{"null", "boolean", "integer", "double", "text", "list", "dictionary"};
    return NAMES.at(std::size_t(node.GetKind()));
}

void LogWrongValue(std::string_view key, const Json& node, std::string_view expected) {
    Log::Error(fmt::format("Dictionary parsing error. Value with key '{}' is {}, {} expected.", key, KindNameOf(node),
                           expected));
}
