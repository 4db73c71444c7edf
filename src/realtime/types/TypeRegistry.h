#pragma once
#include <any>
#include <functional>
#include <typeindex>

#include "realtime/types/ByteReader.h"

namespace realtime {

/// The game's own types that may travel between players, each under a code of one byte that all clients agree on.
class TypeRegistry {
public:
    /// How one type becomes bytes and back.
    struct Entry {
        std::uint8_t code;
        std::type_index type;
        std::function<Bytes(const std::any&)> serialize;
        /// Throws UnreadableBytes.
        std::function<std::any(ByteView)> deserialize;
    };

    /// The registry of this run.
    static TypeRegistry& Current();

    /// False when the code or the type is registered already: the first registration stays.
    template <class T> bool Register(std::uint8_t code, Bytes (*serialize)(const T&), T (*deserialize)(ByteView)) {
        return Add({code, typeid(T),
                    [serialize](const std::any& any) { return serialize(std::any_cast<const T&>(any)); },
                    [deserialize](ByteView bytes) { return std::any(deserialize(bytes)); }});
    }
    const Entry* Find(std::uint8_t code) const;
    const Entry* Find(std::type_index type) const;

private:
    bool Add(Entry entry);

    std::vector<Entry> _entries;
};

}  // namespace realtime
