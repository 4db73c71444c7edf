#pragma once
#include "engine/core/Single.h"

namespace engine {

/// A PerRun that everything may read, and that only the class `Owner` changes, through `Change()`.
template <class T, class Owner> class PerRunOf {
public:
    PerRunOf() = default;
    explicit PerRunOf(T first) : _value(std::move(first)) {}
    const T& operator*() { return *_value; }
    const T* operator->() { return &*_value; }

private:
    friend Owner;
    T& Change() { return *_value; }

    PerRun<T> _value;
};

}  // namespace engine
