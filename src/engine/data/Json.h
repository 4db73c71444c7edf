#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/CopyOnWrite.h"
#include "engine/core/OrderedMap.h"

namespace engine {

/// A text is no JSON, or a value is not of the kind that was demanded. It never quotes the text.
struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// A JSON value. Copying a tree costs next to nothing: the copies share it until one of them is changed, and no copy
/// sees another's changes. Objects keep their keys' order. Different threads may use different copies, and any number
/// of threads may read the same tree while none changes it.
class Json {
public:
    enum class Kind { Null, Bool, Integer, Double, String, Array, Object };
    using List = std::vector<Json>;
    using Map = OrderedMap<std::string, Json>;

    Json() = default;
    Json(std::nullptr_t) {}
    Json(std::same_as<bool> auto value) : _value(value) {}
    template <std::integral T> requires(!std::same_as<T, bool>)
    Json(T value) : _value(std::int64_t(value)) {}
    Json(double value) : _value(value) {}
    /// The double that is written like it: 0.1f is 0.1.
    Json(float value);
    Json(std::string value) : _value(std::move(value)) {}
    Json(std::string_view value) : _value(std::in_place_type<std::string>, value) {}
    Json(const char* value) : Json(std::string_view(value)) {}
    Json(const Json&) = default;
    Json(Json&&) = default;
    /// A value may be replaced by a part of itself: `answer = answer["data"]`.
    Json& operator=(Json other) noexcept {
        _value = std::move(other._value);
        _isFloat = other._isFloat;
        return *this;
    }
    /// `Json::Object({{"value", 5}, {"currency", "gold"}})`
    static Json Object(Map members = {});
    static Json Array(List items = {});
    /// A list of all that a range holds.
    static Json ArrayOf(const auto& items) { return Array(List(std::begin(items), std::end(items))); }

    /// Literals with a "." are doubles, others integers; one with an exponent or beyond 64 bits reads as 0.
    /// Of equal keys the last value counts. Throws JsonError.
    static Json Parse(std::string_view text);
    static std::optional<Json> TryParse(std::string_view text);
    /// Compact. A double always has a "." and never an exponent, so that it reads back as it was.
    std::string ToText() const;
    /// Lays the other's members over this object's: objects are merged, all else is replaced.
    void Merge(Json other) &;

    Kind GetKind() const { return Kind(_value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsBool() const { return GetKind() == Kind::Bool; }
    bool IsInteger() const { return GetKind() == Kind::Integer; }
    bool IsDouble() const { return GetKind() == Kind::Double; }
    /// A double that was made from a float, and is therefore shown with fewer digits.
    bool IsFloat() const { return _isFloat && IsDouble(); }
    bool IsNumber() const { return IsInteger() || IsDouble(); }
    bool IsString() const { return GetKind() == Kind::String; }
    bool IsArray() const { return GetKind() == Kind::Array; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    // ---- demanding a kind: another throws JsonError. An integer is a double, too.
    bool AsBool() const { return As<bool>("boolean"); }
    std::int64_t AsInteger() const { return As<std::int64_t>("integer"); }
    double AsDouble() const { return IsInteger() ? double(AsInteger()) : As<double>("number"); }
    const std::string& AsString() const { return As<std::string>("text"); }
    const List& AsArray() const { return As<CopyOnWrite<List>>("list").Read(); }
    const Map& AsObject() const { return As<CopyOnWrite<Map>>("object").Read(); }

    // ---- bearing any kind
    bool BoolOr(bool fallback) const { return IsBool() ? AsBool() : fallback; }
    std::int64_t IntegerOr(std::int64_t fallback) const { return IsInteger() ? AsInteger() : fallback; }
    double DoubleOr(double fallback) const { return IsNumber() ? AsDouble() : fallback; }
    std::string StringOr(std::string_view fallback) const { return IsString() ? AsString() : std::string(fallback); }
    /// Empty for another kind.
    const List& Items() const;
    const Map& Members() const;
    std::size_t Size() const { return Items().size() + Members().size(); }
    /// None for a key that is not there, which is not the same as null.
    const Json* Find(std::string_view key) const { return Members().Find(key); }
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    /// Null for what is not there: `answer["options"]["GameData"]`.
    const Json& operator[](std::string_view key) const;
    const Json& operator[](std::size_t index) const;

    // ---- changing an object or a list, but not in a temporary copy; null becomes one
    void Set(std::string key, Json value) &;
    bool Remove(std::string_view key) &;
    void Add(Json item) &;
    /// The member itself, to change it in its place: `profile.Edit("Crews").Add(crew)`. A key that is not there is
    /// added with null. The reference holds until this object gains or loses a key.
    Json& Edit(std::string_view key) & { return EditMembers()[key]; }
    /// Throws for an index beyond the list.
    Json& Edit(std::size_t index) & { return EditItems().at(index); }
    List& EditItems() &;
    Map& EditMembers() &;

    /// By content; an integer is never a double, and the order of keys counts.
    bool operator==(const Json& other) const;

private:
    friend class JsonParser;
    [[noreturn]] static void ThrowIsNo(const char* kind);
    template <class T> const T& As(const char* kind) const {
        if (auto* value = std::get_if<T>(&_value)) return *value;
        ThrowIsNo(kind);
    }
    template <class T> CopyOnWrite<T>& Own(const char* kind);
    [[no_unique_address]] std::variant<std::monostate, bool, std::int64_t, double, std::string, CopyOnWrite<List>,
                                       CopyOnWrite<Map>> _value;
    bool _isFloat = false;  // lies in the variant's padding
};

}  // namespace engine
