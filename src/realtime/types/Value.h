#pragma once
#include <any>
#include <variant>

#include "realtime/types/ByteReader.h"

namespace realtime {

struct Value;
using Array = std::vector<Value>;

/// An object of a type that the TypeRegistry knows.
struct Custom {
    std::any object;
};

/// Whatever travels between players. The position of a type in this list is its tag on the wire: add at the end.
struct Value : std::variant<std::monostate, bool, std::uint8_t, std::int32_t, std::int64_t, float, double, std::string,
                            glm::vec3, Array, Custom> {
    using variant::variant;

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

/// Throws std::invalid_argument for an object whose type is not registered.
Bytes Serialize(const Value& value);
/// Throws UnreadableBytes.
Value Deserialize(ByteView bytes);

}  // namespace realtime
