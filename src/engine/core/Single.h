#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/core/Ref.h"

namespace engine {

/// The base of classes with a single instance. Objects inject it; static functions use `Current()`.
template <class T> class Single {
public:
    Single(const Single&) = delete;
    static T& Current() {
        if (!_current) ThrowMissing(NameOfType<T>());
        return static_cast<T&>(*_current);
    }
    static bool IsThere() { return _current != nullptr; }

protected:
    Single() {
        if (_current) throw std::logic_error("there is a " + std::string(NameOfType<T>()) + " already");
        _current = this;
    }
    ~Single() { _current = nullptr; }

private:
    static inline Single* _current = nullptr;
};

/// Counts the runs of this process: a test may start the game again.
inline int runNumber = 0;

/// A static of the main thread that begins anew with each run: `static inline engine::PerRun<bool> FirstEnter{true};`.
template <class T> class PerRun {
public:
    PerRun() = default;
    explicit PerRun(T first) : _first(first), _value(std::move(first)) {}
    T& operator*() {
        if (std::exchange(_run, runNumber) == runNumber) return _value;
        if constexpr (std::copy_constructible<T>) return _value = _first;
        else return _value = T();
    }
    T* operator->() { return &**this; }

private:
    struct Nothing {};
    [[no_unique_address]] std::conditional_t<std::copy_constructible<T>, T, Nothing> _first{};
    T _value{};
    int _run = runNumber;
};

}  // namespace engine
