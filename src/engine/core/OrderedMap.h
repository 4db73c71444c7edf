#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <functional>
#include <random>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

/// Differ from run to run, so that nobody can send keys that all want the same slot and take seconds to find.
inline const std::uint64_t HASH_SECRETS[] = {std::random_device()() * 0xD1342543DE82EF95,
                                             std::random_device()() * 0xD1342543DE82EF95 | 1};

inline std::uint64_t SecretHash(std::uint64_t number) {
    const auto product = static_cast<unsigned __int128>(number ^ HASH_SECRETS[0]) * HASH_SECRETS[1];
    return std::uint64_t(product) ^ std::uint64_t(product >> 64);
}

/// The secrets take part in each step: texts with the same std::hash are easy to make, whatever is mixed into it later.
inline std::uint64_t SecretHash(std::string_view text) {
    std::uint64_t hash = SecretHash(text.size()), piece = 0;
    for (std::size_t at = 0; at < text.size(); at += sizeof piece) {
        piece = 0;
        std::memcpy(&piece, text.data() + at, std::min(sizeof piece, text.size() - at));
        hash = SecretHash(hash ^ piece);
    }
    return hash;
}

template <class... Kinds> std::uint64_t SecretHash(const std::variant<Kinds...>& key) {
    return std::visit([](const auto& value) { return SecretHash(value); }, key);
}

/// A table that keeps its entries in the order in which they came. Adding and erasing move them, as in a vector.
template <class Key, class Value> class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;
    using Asked = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) Set(entry.first, entry.second);
    }

    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    std::size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    void reserve(std::size_t count) { _entries.reserve(count); }
    void clear() { *this = {}; }
    bool contains(const Asked& key) const { return Find(key) != nullptr; }
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

    /// None if the key is not there.
    const Value* Find(const Asked& key) const {
        if (_slots.empty()) {
            for (const Entry& entry : _entries)
                if (entry.first == key) return &entry.second;
            return nullptr;
        }
        std::uint32_t number = _slots[SlotOf(key)];
        return number ? &_entries[number - 1].second : nullptr;
    }
    Value* Find(const Asked& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    /// Throws if the key is not there.
    auto& at(this auto& self, const Asked& key) {
        if (auto* found = self.Find(key)) return *found;
        throw std::out_of_range("the key is not in the table");
    }
    Value& operator[](const Asked& key) {
        Value* found = Find(key);
        return found ? *found : Append(key);
    }
    /// A key that is there keeps its place.
    Value& Set(Key key, Value value) {
        Value* found = Find(key);
        return found ? (*found = std::move(value)) : Append(std::move(key), std::move(value));
    }
    /// Throws if the key is there.
    Value& Add(Key key, Value value) {
        if (contains(key)) throw std::invalid_argument("the key is in the table already");
        return Append(std::move(key), std::move(value));
    }
    bool erase(const Asked& key) {
        if (!std::erase_if(_entries, [&](const Entry& entry) { return entry.first == key; })) return false;
        Index();
        return true;
    }

private:
    static constexpr std::size_t FEW = 16;  // up to this size, a search is faster without an index

    template <class Name, class... Given> Value& Append(Name&& key, Given&&... value) {
        Entry& added = _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(std::forward<Name>(key)),
                                             std::forward_as_tuple(std::forward<Given>(value)...));
        if (size() * 2 <= _slots.size()) _slots[SlotOf(added.first)] = std::uint32_t(size());
        else if (size() > FEW) Index();
        return added.second;
    }
    void Index() {
        _slots.assign(size() > FEW ? std::bit_ceil(size() * 4) : 0, 0);
        for (std::uint32_t i = 0; i < size() && !_slots.empty(); ++i) _slots[SlotOf(_entries[i].first)] = i + 1;
    }
    std::size_t SlotOf(const Asked& key) const {
        const std::size_t mask = _slots.size() - 1;
        std::uint64_t slot = 0;
        if constexpr (requires { SecretHash(key); }) slot = SecretHash(key) & mask;
        else slot = SecretHash(std::hash<Asked>()(key)) & mask;
        while (_slots[slot] && _entries[_slots[slot] - 1].first != key) slot = (slot + 1) & mask;
        return slot;
    }

    std::vector<Entry> _entries;
    std::vector<std::uint32_t> _slots;  // the numbers of the entries, from 1, by their keys' hashes
};

}  // namespace engine
