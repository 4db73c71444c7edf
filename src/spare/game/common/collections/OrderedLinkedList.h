#pragma once
#include <algorithm>
#include <vector>

namespace MiscToolsCommon {

/// A short list that keeps itself sorted; equal values stay in the order in which they came.
template <class T> class OrderedLinkedList {
public:
    void Add(T value) { _list.insert(std::upper_bound(_list.begin(), _list.end(), value), std::move(value)); }
    bool Contains(const T& value) const { return std::ranges::find(_list, value) != _list.end(); }
    void Clear() { _list.clear(); }

    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

private:
    std::vector<T> _list;  // refilled often, and keeps its memory
};

}  // namespace MiscToolsCommon
