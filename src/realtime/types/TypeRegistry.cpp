/*
 * Keeps the registered types in one list and searches it by code or by type.
 */
#include "realtime/types/TypeRegistry.h"

namespace realtime {

TypeRegistry& TypeRegistry::Current() {
    static engine::PerRun<TypeRegistry> registry;
    return *registry;
}

const TypeRegistry::Entry* TypeRegistry::Find(std::uint8_t code) const {
    auto found = std::ranges::find(_entries, code, &Entry::code);
    return found == _entries.end() ? nullptr : &*found;
}

const TypeRegistry::Entry* TypeRegistry::Find(std::type_index type) const {
    auto found = std::ranges::find(_entries, type, &Entry::type);
    return found == _entries.end() ? nullptr : &*found;
}

bool TypeRegistry::Add(Entry entry) {
    // Refusing a known code or type keeps both searches unambiguous.
    if (Find(entry.code) || Find(entry.type)) return false;
    // May move the entries, so a pointer from an earlier Find may no longer hold.
    _entries.push_back(std::move(entry));
    return true;
}

}  // namespace realtime
