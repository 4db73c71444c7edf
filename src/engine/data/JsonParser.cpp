#include <simdjson.h>

#include <charconv>

#include "engine/data/Json.h"

namespace engine {

namespace {
namespace ondemand = simdjson::ondemand;

std::string_view Trimmed(std::string_view token) {
    while (!token.empty() && token.back() <= ' ') token.remove_suffix(1);
    return token;
}

/// simdjson's own numbers would refuse some that must read as 0.
Json NumberOf(std::string_view token) {
    std::int64_t integer = 0;
    if (std::from_chars(token.begin(), token.end(), integer).ptr == token.end()) return integer;  // 0 if too large
    double number = 0;
    bool isWhole = std::from_chars(token.begin(), token.end(), number).ptr == token.end();
    if (!isWhole || token.back() < '0' || token.back() > '9') throw JsonError("a number is malformed");
    if (!token.contains('.')) return 0;
    return token.contains('e') || token.contains('E') ? 0. : number;
}

/// Collects the children of all open containers on one stack, so that each container is allocated once.
class TreeBuilder {
public:
    Json Read(ondemand::value value, int depth) {
        constexpr int DEEPEST = 200;
        if (depth > DEEPEST) throw JsonError("the text is nested too deeply");
        switch (ondemand::json_type(value.type())) {
            case ondemand::json_type::array: return ReadArray(value.get_array(), depth);
            case ondemand::json_type::object: return ReadObject(value.get_object(), depth);
            case ondemand::json_type::string: return std::string_view(value.get_string());
            case ondemand::json_type::number: return NumberOf(Trimmed(value.raw_json_token()));
            case ondemand::json_type::boolean: return bool(value.get_bool());
            case ondemand::json_type::null: break;
        }
        if (Trimmed(value.raw_json_token()) != "null") throw JsonError("a word is unknown");
        return {};
    }

private:
    Json ReadArray(ondemand::array array, int depth) {
        auto first = std::ssize(_values);
        for (ondemand::value item : array) _values.push_back(Read(item, depth + 1));
        Json::List items(std::move_iterator(_values.begin() + first), std::move_iterator(_values.end()));
        _values.resize(std::size_t(first));
        return Json::Array(std::move(items));
    }

    Json ReadObject(ondemand::object object, int depth) {
        std::size_t firstKey = _keys.size(), firstValue = _values.size();
        for (ondemand::field field : object) {
            _keys.push_back(field.unescaped_key());
            _values.push_back(Read(field.value(), depth + 1));
        }
        Json result = Json::Object();
        Json::Map& members = result.AsObject();
        members.reserve(_keys.size() - firstKey);
        for (std::size_t i = 0; firstKey + i < _keys.size(); ++i)
            members[_keys[firstKey + i]] = std::move(_values[firstValue + i]);
        _keys.resize(firstKey);
        _values.resize(firstValue);
        return result;
    }

    std::vector<std::string_view> _keys;
    std::vector<Json> _values;
};
}  // namespace

Json Json::Parse(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::string wrapped;  // in a list, a text that is one number or word is read like any other
    wrapped.reserve(text.size() + 2 + simdjson::SIMDJSON_PADDING);
    wrapped.append("[").append(text).append("]");
    try {
        ondemand::parser parser;
        ondemand::document document = parser.iterate(wrapped.data(), wrapped.size(), wrapped.capacity());
        Json list = TreeBuilder().Read(document.get_value(), 0);
        if (list.Size() != 1 || !document.current_location().error()) throw JsonError("the text is not one value");
        return list[0];
    } catch (const simdjson::simdjson_error& failure) {
        throw JsonError(failure.what());
    }
}

}  // namespace engine
