#pragma once
#include <utility>

#include "engine/async/Clock.h"

/// Remembers the last value, so that a setter can skip its work when nothing has changed.
template <class T> class CachedValue {
public:
    CachedValue(T value = {}) : _lastValue(std::move(value)) {}
    operator const T&() const { return _lastValue; }

    /// The first call always reports a change.
    bool SetAndCheckValueUpdated(T value) {
        const bool isChanged = std::exchange(_isFirstSet, false) || value != _lastValue;
        _lastValue = std::move(value);
        return isChanged;
    }

private:
    T _lastValue;
    bool _isFirstSet = true;
};

/// A value that remembers the frame in which it was last set.
template <class T> class CachedValueFrame {
public:
    CachedValueFrame(T value = {}) : _lastValue(std::move(value)) {}
    operator const T&() const { return _lastValue; }
    const T& LastValue() const { return _lastValue; }

    bool IsUpdated() const { return _lastFrameUpdated == engine::Time().frame; }
    const T& GetUpdatedValue(T value) {
        _lastFrameUpdated = engine::Time().frame;
        return _lastValue = std::move(value);
    }

private:
    std::int64_t _lastFrameUpdated = engine::Time().frame;
    T _lastValue;
};
