#pragma once
#include "engine/Engine.h"

/// Detects freezes: logs each frame that took too long, and each time that the window gains or loses focus.
class AnrDetector : public engine::Service {
public:
    explicit AnrDetector(float freezeMinInterval = .5f) : _freezeMinInterval(freezeMinInterval) {}

protected:
    void Initialize() override;
    void Dispose() override;

private:
    void Tick();
    void OnFocusChanged(bool isFocused);

    engine::Inject<engine::Runtime> _runtime;
    double _lastTimestamp = 0;
    int _anrIndex = 0;
    float _freezeMinInterval;  // seconds
    engine::Date _previousTickDateTime;
};
