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

}  // namespace

/// Builds each value in its place, and allocates each container once.
class JsonParser {
public:
    static void Read(ondemand::value value, Json& into, int depth) {
        constexpr int DEEPEST = 200;
        if (depth > DEEPEST) throw JsonError("the text is nested too deeply");
        auto& place = into._value;
        switch (ondemand::json_type(value.type())) {
            case ondemand::json_type::array: return ReadArray(value.get_array(), Begin<Json::List>(into), depth);
            case ondemand::json_type::object: return ReadObject(value.get_object(), Begin<Json::Map>(into), depth);
            case ondemand::json_type::string: place.emplace<std::string>(std::string_view(value.get_string())); return;
            case ondemand::json_type::number: return ReadNumber(Trimmed(value.raw_json_token()), into);
            case ondemand::json_type::boolean: place.emplace<bool>(value.get_bool()); return;
            case ondemand::json_type::null: place.emplace<std::monostate>();
        }
        if (Trimmed(value.raw_json_token()) != "null") throw JsonError("a word is unknown");
    }

private:
    template <class Container> static Container& Begin(Json& into) {
        return *into._value.emplace<std::shared_ptr<Container>>(std::make_shared<Container>());
    }

    static void ReadArray(ondemand::array array, Json::List& items, int depth) {
        items.reserve(array.count_elements());
        for (ondemand::value item : array) Read(item, items.emplace_back(), depth + 1);
    }

    static void ReadObject(ondemand::object object, Json::Map& members, int depth) {
        members.reserve(object.count_fields());
        for (ondemand::field field : object) {
            Json& member = members[field.unescaped_key()];
            Read(field.value(), member, depth + 1);
        }
    }

    /// simdjson's own numbers would refuse some that must read as 0.
    static void ReadNumber(std::string_view token, Json& into) {
        auto& integer = into._value.emplace<std::int64_t>(0);  // which one that is too large leaves so
        if (std::from_chars(token.begin(), token.end(), integer).ptr == token.end()) return;
        double number = 0;
        bool isWhole = std::from_chars(token.begin(), token.end(), number).ptr == token.end();
        if (!isWhole || token.back() < '0' || token.back() > '9') throw JsonError("a number is malformed");
        if (token.contains('.')) into._value = token.contains('e') || token.contains('E') ? 0. : number;
        else integer = 0;
    }
};

Json Json::Parse(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::string wrapped;  // in a list, a text that is one number or word is read like any other
    wrapped.reserve(text.size() + 2 + simdjson::SIMDJSON_PADDING);
    wrapped.append("[").append(text).append("]");
    try {
        ondemand::parser parser;
        ondemand::document document = parser.iterate(wrapped.data(), wrapped.size(), wrapped.capacity());
        Json list;
        JsonParser::Read(document.get_value(), list, 0);
        if (list.Size() != 1 || !document.current_location().error()) throw JsonError("the text is not one value");
        return list[0];
    } catch (const simdjson::simdjson_error& failure) {
        throw JsonError(failure.what());
    }
}

}  // namespace engine
