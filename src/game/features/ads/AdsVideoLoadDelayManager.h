#pragma once

/// Blocks the loading of videos for a while after a run of quick failures.
class AdsVideoLoadDelayManager {
public:
    /// `maxFailureAttempts` failures in a row, each within `timeBetweenFailures` of the previous one, block the loading
    /// for `delayTime`. Both times are in seconds.
    AdsVideoLoadDelayManager(int maxFailureAttempts, double delayTime, double timeBetweenFailures)
        : _maxFailureAttempts(maxFailureAttempts), _delayTime(delayTime), _timeBetweenFailures(timeBetweenFailures) {}

    bool IsBlocked() const;
    void RegisterLoadFailure();
    void UnblockLoading();

private:
    int _maxFailureAttempts;
    double _delayTime, _timeBetweenFailures;
    int _currentAttempts = 0;
    double _lastFailure = 0, _blockedUntil = 0;
};
