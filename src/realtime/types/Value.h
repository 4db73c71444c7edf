#pragma once
#include <any>
#include <variant>

#include "engine/core/OrderedMap.h"
#include "realtime/types/ByteReader.h"

namespace realtime {

struct Value;
using Array = std::vector<Value>;
/// The game names its properties by texts. Bytes are the service's own keys.
using Key = std::variant<std::uint8_t, std::string>;
using Table = engine::OrderedMap<Key, Value>;

/// An object of a type that the TypeRegistry knows.
struct Custom {
    std::any object;
};

/// An object of a registered type that has not been read: the server passes it on like this.
struct UnreadCustom {
    std::uint8_t code = 0;
    Bytes bytes;
};

/// Any value that players can send each other. The position of a type in this list is its tag on the wire: add a new
/// type before the last one, which is sent as a Custom.
struct Value : std::variant<std::monostate, bool, std::uint8_t, std::int32_t, std::int64_t, float, double, std::string,
                            glm::vec3, Array, Custom, Bytes, glm::vec2, glm::quat, Table, UnreadCustom> {
    using variant::variant;
    Value() = default;
    // Not in the header: each goes through all the types, which takes long to compile.
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

    bool IsNull() const { return index() == 0; }
    /// None when it holds something else.
    template <class T> const T* As() const {
        if constexpr (requires { std::declval<variant&>().template emplace<T>(); }) {
            return std::get_if<T>(this);
        } else {
            const auto* custom = std::get_if<Custom>(this);
            return custom ? std::any_cast<T>(&custom->object) : nullptr;
        }
    }
};

/// Two values are equal when they travel as the same bytes.
bool operator==(const Value& left, const Value& right);

/// None when the key is missing or holds something else.
template <class T> const T* Find(const Table& table, const Key& key) {
    const Value* value = table.Find(key);
    return value ? value->As<T>() : nullptr;
}
template <class T> T ValueOr(const Table& table, const Key& key, T otherwise) {
    const T* found = Find<T>(table, key);
    return found ? *found : std::move(otherwise);
}

inline bool IsReserved(const Key& key) { return std::holds_alternative<std::uint8_t>(key); }
/// Lays changes over a table. A null removes its key.
void Merge(Table& table, const Table& changes);
Array ToArray(const std::vector<std::string>& texts);
/// The texts of the array under that key; other elements are skipped.
std::vector<std::string> TextsOf(const Table& table, const Key& key);

/// Throws std::invalid_argument for an object whose type is not registered.
Bytes Serialize(const Value& value);
/// Throws UnreadableBytes.
Value Deserialize(ByteView bytes);
/// Turns every UnreadCustom inside the value into its object. Throws UnreadableBytes.
void ReadCustomTypes(Value& value);
/// The same, but a failure is logged.
bool TryReadCustomTypes(Value& value);
/// The entries whose registered types can be read, with those read.
Table ReadableEntries(Table table);

}  // namespace realtime
