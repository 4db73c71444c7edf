#include "realtime/rooms/Properties.h"

namespace realtime {
namespace {

std::size_t CountInside(const Value& value) {
    std::size_t count = 0;
    const auto add = [&](const Value& inner) { count += 1 + CountInside(inner); };
    if (const auto* array = value.As<Array>()) std::ranges::for_each(*array, add);
    if (const auto* table = value.As<Table>()) std::ranges::for_each(*table, add, &Table::Entry::second);
    return count;
}

std::size_t SizeOfEntry(const Key& key, const Value& value) {
    constexpr std::size_t WEIGHT_INSIDE = 16;
    if (value.IsNull()) return 0;
    return std::visit([](const auto& name) { return Serialize(name).size(); }, key) + Serialize(value).size() +
           CountInside(value) * WEIGHT_INSIDE;
}

}  // namespace

std::size_t Properties::SizeOf(const Table& table) {
    std::size_t size = 0;
    for (const auto& [key, value] : table) size += SizeOfEntry(key, value);
    return size;
}

const Value* Properties::Find(const Key& key) const {
    const Value* found = _entries.Find(key);
    return found && !found->IsNull() ? found : nullptr;
}

Table Properties::ToTable() const {
    Table present;
    present.reserve(_entries.size());
    for (const auto& [key, value] : _entries)
        if (!value.IsNull()) present.Set(key, value);
    return present;
}

std::size_t Properties::SizeWith(const Table& changes) const {
    std::size_t size = _size;
    for (const auto& [key, value] : changes) {
        if (const Value* before = Find(key)) size -= SizeOfEntry(key, *before);
        size += SizeOfEntry(key, value);
    }
    return size;
}

void Properties::Apply(const Table& changes) {
    _size = SizeWith(changes);
    for (const auto& [key, value] : changes) {
        _entries.Set(key, value);
        _removed += value.IsNull();
    }
    if (_removed * 2 <= _entries.size()) return;
    _entries = ToTable();
    _removed = 0;
}

}  // namespace realtime
