/*
 * Counts video load failures on the scaled clock and blocks loading after a quick run of them.
 */
#include "game/features/ads/AdsVideoLoadDelayManager.h"

#include <utility>

#include "engine/async/Clock.h"

bool AdsVideoLoadDelayManager::IsBlocked() const { return engine::Time().scaled < _blockedUntil; }

void AdsVideoLoadDelayManager::RegisterLoadFailure() {
    if (IsBlocked()) return;
    const double now = engine::Time().scaled;
    if (now - std::exchange(_lastFailure, now) >= _timeBetweenFailures) _currentAttempts = 0;
    // With limits 3, 10 s and 60 s, failures at 100, 105 and 112 block until 172.
    if (++_currentAttempts < _maxFailureAttempts) return;
    _currentAttempts = 0;
    _blockedUntil = now + _delayTime;
}

void AdsVideoLoadDelayManager::UnblockLoading() {
    _currentAttempts = 0;
    _blockedUntil = 0;
}
