/*
 * Splits properties by their keys into a custom and a reserved table. Changes by the game are
 * checked here and passed to the derived class's Write, while Apply only alters the copy.
 */
#include "realtime/PropertyHolder.h"

#include "realtime/Client.h"

namespace realtime {

PropertyHolder::PropertyHolder(Client& client) : _client(&client) {}

bool PropertyHolder::SetCustomProperties(const Table& changes) {
    // One reserved key rejects the whole table, so nothing is written in part.
    if (std::ranges::any_of(changes, IsReserved, &Table::Entry::first)) {
        engine::LogError("A custom property needs a text as its key: bytes are reserved.");
        return false;
    }
    // The changes may be the own copy itself, which the write alters.
    return !changes.empty() && Write(Table(changes));
}

void PropertyHolder::Apply(const Table& changes) {
    Table custom, reserved;
    for (const auto& [key, value] : changes) (IsReserved(key) ? reserved : custom).Set(key, value);
    Merge(_custom, custom);
    Merge(_reserved, reserved);
}

}  // namespace realtime
