#pragma once
#include "realtime/types/Value.h"

namespace realtime {

/// The properties of a room or of a player in it. They know their size, and a change takes no longer among many.
class Properties {
public:
    /// None if the key is not there.
    const Value* Find(const Key& key) const;
    Table ToTable() const;
    /// What they weigh: their bytes on the wire, and some for each value inside another, which takes time to copy.
    std::size_t Size() const { return _size; }
    std::size_t SizeWith(const Table& changes) const;
    /// A null removes its key.
    void Apply(const Table& changes);

    static std::size_t SizeOf(const Table& table);

private:
    Table _entries;  ///< a removed one stays as a null until there are many of them
    std::size_t _size = 0, _removed = 0;
};

}  // namespace realtime
