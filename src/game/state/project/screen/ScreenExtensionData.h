#pragma once
#include "engine/graphics/Screen.h"

/// The resolution that the game was started with.
class ScreenExtensionData : public engine::Service {
public:
    /// Records the first resolution with a height; later calls are ignored.
    void SetInitialScreenResolution(const engine::Resolution& resolution) {
        if (!IsSetScreenSettings()) _initialResolution = resolution;
    }
    bool IsSetScreenSettings() const { return _initialResolution.height >= 1; }
    const engine::Resolution& InitialResolution() const { return _initialResolution; }
    /// 0 until there is one.
    float InitialAspectRatio() const {
        return IsSetScreenSettings() ? float(_initialResolution.width) / float(_initialResolution.height) : 0;
    }

protected:
    void Initialize() override { SetInitialScreenResolution(_screen->CurrentResolution()); }

private:
    engine::Inject<engine::Screen> _screen;
    engine::Resolution _initialResolution;
};
