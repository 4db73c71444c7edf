#include <fmt/format.h>
#include <simdjson.h>

#include <charconv>

#include "engine/data/Json.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {
namespace ondemand = simdjson::ondemand;

std::string_view Trimmed(std::string_view token) { return token.substr(0, token.find_last_not_of(" \t\n\r") + 1); }

constexpr std::size_t ESCAPE_LENGTH = 6;  // of \uD83D
enum class Surrogate { None, High, Low };

/// Which half of a surrogate pair the escape at the start of the text is.
Surrogate SurrogateAt(std::string_view text) {
    if (text.size() < ESCAPE_LENGTH || !text.starts_with("\\u")) return Surrogate::None;
    unsigned unit = 0;
    std::from_chars(text.data() + 2, text.data() + ESCAPE_LENGTH, unit, 16);
    if (unit < 0xD800 || unit > 0xDFFF) return Surrogate::None;
    return unit < 0xDC00 ? Surrogate::High : Surrogate::Low;
}

void ReplaceLoneSurrogates(std::string& text) {
    for (auto at = text.find('\\'); at != text.npos; at = text.find('\\', at + 2)) {
        const std::string_view rest = std::string_view(text).substr(at);
        const Surrogate half = SurrogateAt(rest);
        if (half == Surrogate::High && SurrogateAt(rest.substr(ESCAPE_LENGTH)) == Surrogate::Low) at += ESCAPE_LENGTH;
        else if (half != Surrogate::None) text.replace(at, ESCAPE_LENGTH, "\\uFFFD");
    }
}

/// Wraps the text in a list, where a single number or word is read like any other value, and puts U+FFFD for bad UTF-8
/// and lone surrogates, for which simdjson would refuse the whole text.
std::string Prepared(std::string_view text) {
    if (!simdjson::validate_utf8(text.data(), text.size())) return Prepared(FromCharacters(ToCharacters(text)));
    std::string wrapped;
    wrapped.reserve(text.size() + 2 + simdjson::SIMDJSON_PADDING);
    wrapped.append("[").append(text).append("]");
    ReplaceLoneSurrogates(wrapped);
    return wrapped;
}

/// The line, from 1, in which the end of a text, list or object is missing; 0 if none is. simdjson notices that only at
/// the end of the document.
int LineWithoutEnd(std::string_view text) {
    int line = 1;
    bool isInText = false;
    std::string open;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char character = text[at];
        if (character == '\n') {
            if (isInText) return line;
            ++line;
        } else if (character == '"') isInText = !isInText;
        else if (isInText) at += character == '\\' ? 1 : 0;
        else if (character == '{' || character == '[') open += character;
        else if (character == '}' || character == ']') {
            if (open.empty() || open.back() != (character == '}' ? '{' : '[')) return line;
            open.pop_back();
        }
    }
    return isInText || !open.empty() ? line : 0;
}

/// The line up to which the text has been read. Without a document, it could not even be begun.
int LineReached(std::string_view text, const std::string& wrapped, std::optional<ondemand::document>& document) {
    if (const int line = LineWithoutEnd(Trimmed(text))) return line;
    const char* location = wrapped.data();
    if (document && document->current_location().get(location)) location = wrapped.data() + wrapped.size();
    const auto read = std::clamp<std::ptrdiff_t>(location - wrapped.data(), 0, std::ssize(wrapped));
    return 1 + int(std::count(wrapped.begin(), wrapped.begin() + read, '\n'));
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
            default: place.emplace<std::monostate>();  // null, or an unknown word, unless simdjson has refused it
        }
        if (Trimmed(value.raw_json_token()) != "null") throw JsonError("a word is unknown");
    }

private:
    template <class Container> static Container& Begin(Json& into) {
        return into._value.emplace<CopyOnWrite<Container>>(Container()).Write();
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
    const std::string wrapped = Prepared(text);
    ondemand::parser parser;
    std::optional<ondemand::document> document;
    try {
        document = ondemand::document(parser.iterate(wrapped.data(), wrapped.size(), wrapped.capacity()));
        Json list;
        JsonParser::Read(document->get_value(), list, 0);
        if (list.Size() != 1 || !document->current_location().error()) throw JsonError("the text is not one value");
        return list[0];
    } catch (const std::exception& failure) {
        throw JsonError(fmt::format("line {}: {}", LineReached(text, wrapped, document), failure.what()));
    }
}

}  // namespace engine
