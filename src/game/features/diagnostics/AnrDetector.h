#pragma once
#include "engine/Engine.h"

/// Logs every frame that came too long after the one before it, and when the window gets or loses the keyboard.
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
