#include "engine/data/Json.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace engine {

namespace {
const Json NOTHING;

void Write(std::string& out, std::string_view text) {
    constexpr std::string_view SPECIAL = "\"\\\b\f\n\r\t", ESCAPED = "\"\\bfnrt";
    out += '"';
    for (char letter : text) {
        if (static_cast<unsigned char>(letter) >= ' ' && letter != '"' && letter != '\\') out += letter;
        else if (auto at = SPECIAL.find(letter); at != SPECIAL.npos) out += {'\\', ESCAPED[at]};
        else out += fmt::format("\\u{:04x}", int(letter));
    }
    out += '"';
}

void Write(std::string& out, double number) {
    char digits[400];  // the longest double has 309 digits before the point, or 324 behind it
    auto end =
        std::to_chars(digits, std::end(digits), std::isfinite(number) ? number : 0, std::chars_format::fixed).ptr;
    std::string_view text(digits, end);
    out.append(text).append(text.contains('.') ? "" : ".0");
}

void WriteValue(std::string& out, const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Null: out += "null"; return;
        case Json::Kind::Bool: out += value.AsBool() ? "true" : "false"; return;
        case Json::Kind::Integer: out += std::to_string(value.AsInteger()); return;
        case Json::Kind::Double: return Write(out, value.AsDouble());
        case Json::Kind::String: return Write(out, value.AsString());
        case Json::Kind::Array:
            out += '[';
            for (const Json& item : value.Items()) {
                if (&item != &value.Items().front()) out += ',';
                WriteValue(out, item);
            }
            out += ']';
            return;
        case Json::Kind::Object:
            out += '{';
            for (auto& member : value.Members()) {
                if (&member != &*value.Members().begin()) out += ',';
                Write(out, member.first);
                WriteValue(out += ':', member.second);
            }
            out += '}';
    }
}
}  // namespace

Json::Json(float value) : _isFloat(true) {
    char digits[32];
    double number = value;
    std::from_chars(digits, std::to_chars(digits, std::end(digits), value).ptr, number);
    _value = number;
}

Json Json::Object(Map members) {
    Json object;
    object._value.emplace<CopyOnWrite<Map>>(std::move(members));
    return object;
}

Json Json::Array(List items) {
    Json array;
    array._value.emplace<CopyOnWrite<List>>(std::move(items));
    return array;
}

std::optional<Json> Json::TryParse(std::string_view text) {
    try {
        return Parse(text);
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

std::string Json::ToText() const {
    std::string text;
    WriteValue(text, *this);
    return text;
}

/// The other is a copy, so it may be a part of this tree.
void Json::Merge(Json other) & {
    for (const auto& [key, value] : other.Members()) {
        if ((*this)[key].IsObject() && value.IsObject()) Own<Map>("object").Write().at(key).Merge(value);
        else Set(key, value);
    }
}

void Json::ThrowIsNo(const char* kind) { throw JsonError(fmt::format("the value is no {}", kind)); }

const Json::List& Json::Items() const {
    static const List NONE;
    return IsArray() ? AsArray() : NONE;
}

const Json::Map& Json::Members() const {
    static const Map NONE;
    return IsObject() ? AsObject() : NONE;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : NOTHING;
}

const Json& Json::operator[](std::size_t index) const { return index < Items().size() ? Items()[index] : NOTHING; }

template <class T> CopyOnWrite<T>& Json::Own(const char* kind) {
    if (IsNull()) _value.emplace<CopyOnWrite<T>>(T());
    if (auto* value = std::get_if<CopyOnWrite<T>>(&_value)) return *value;
    ThrowIsNo(kind);
}

void Json::Set(std::string key, Json value) & { Own<Map>("object").Write().Set(std::move(key), std::move(value)); }

bool Json::Remove(std::string_view key) & { return Has(key) && Own<Map>("object").Write().erase(key); }

void Json::Add(Json item) & { Own<List>("list").Write().push_back(std::move(item)); }

Json::List& Json::EditItems() & { return Own<List>("list").Lend(); }

Json::Map& Json::EditMembers() & { return Own<Map>("object").Lend(); }

bool Json::operator==(const Json& other) const { return _value == other._value; }

}  // namespace engine
