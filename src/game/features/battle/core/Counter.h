#pragma once

#include "engine/Engine.h"

/// Counts whole seconds down to 0.
class Counter : public engine::Component {
public:
    void StartTimer(int count);
    /// Does not raise OnStop.
    void StopTimer();
    /// Counts 0 at once, and raises OnStop.
    void MoveToEnd();

    bool IsActive() const { return _isActive; }
    int CountAtStart() const { return _countAtStart; }
    int CurrentCount() const { return _currentCount; }

    /// Raised with each count, the first and the last among them.
    engine::Event<int> onCount;
    /// Raised once 0 is reached.
    engine::Event<> OnStop;

private:
    void Count();

    int _countAtStart = 0, _currentCount = 0;
    bool _isActive = false;
};
