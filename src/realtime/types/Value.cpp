/*
 * Compares values by their serialized bytes, merges tables of properties, and turns received
 * objects of registered types into usable ones, leaving out entries that fail.
 */
#include "realtime/types/Value.h"

#include "realtime/types/Dropped.h"

namespace realtime {

Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

// Throws for an object of an unregistered type, as Serialize does.
bool operator==(const Value& left, const Value& right) { return Serialize(left) == Serialize(right); }

void Merge(Table& table, const Table& changes) {
    bool hasRemovals = false;
    for (const auto& [key, value] : changes) {
        // Nulls are stored at first and removed below: {a: 1, b: 2} with {a: null, c: 3} ends as
        // {b: 2, c: 3}.
        table.Set(key, value);
        hasRemovals |= value.IsNull();
    }
    if (!hasRemovals) return;

    // One pass for all removals: each single erase would move the whole table.
    Table kept;
    for (auto& [key, value] : table)
        if (!value.IsNull()) kept.Set(key, std::move(value));
    table = std::move(kept);
}

Array ToArray(const std::vector<std::string>& texts) { return {texts.begin(), texts.end()}; }

std::vector<std::string> TextsOf(const Table& table, const Key& key) {
    std::vector<std::string> texts;
    if (const auto* array = Find<Array>(table, key))
        for (const Value& element : *array)
            if (const auto* text = element.As<std::string>()) texts.push_back(*text);
    return texts;
}

bool TryReadCustomTypes(Value& value) {
    try {
        ReadCustomTypes(value);
        return true;
    } catch (const std::exception& failure) {
        LogDropped("a value", failure.what());
        return false;
    }
}

Table ReadableEntries(Table table) {
    Table readable;
    // The table is the function's own, so entries can be moved out of it. One that fails is logged
    // and left out, and the others stay.
    for (auto& [key, value] : table)
        if (TryReadCustomTypes(value)) readable.Set(key, std::move(value));
    return readable;
}

}  // namespace realtime
