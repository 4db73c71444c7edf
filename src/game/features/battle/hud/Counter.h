#pragma once

#include "engine/Engine.h"

/// A label that counts seconds down to 0.
class Counter : public engine::Component {
public:
    void StartTimer(int count, bool showCounter = true);
    /// Does not raise OnStop.
    void StopTimer();
    /// Shows 0 at once, and raises OnStop.
    void MoveToEnd();

    bool IsActive() const { return _isActive; }
    int CountAtStart() const { return _countAtStart; }
    int CurrentCount() const { return _currentCount; }

    /// Raised when 0 is shown.
    engine::Event<> OnStop;

private:
    void Count();

    int _countAtStart = 0, _currentCount = 0;
    bool _isActive = false;
};
