#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Debugging::FPS {

/// Marks where a second counter of frames belongs. Builds for players have none.
class FPSCounter : public engine::Component {
public:
    /// How frames are counted and judged.
    struct Settings {
        engine::Template StyleSheet;
        float RefreshInterval = 1;  // seconds
        float NormalFPS = 30, LowFPS = 25;
        int RoundDigits = 2;
        int MinCountingCooldown = 10;   // seconds
        int AverageCountInterval = 20;  // refreshes
    };
};

/// Holds that counter's settings among the installers, and binds nothing.
class FPSCounterInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container&) override {}

private:
    engine::Template _panelSettings;
    FPSCounter::Settings _settings;
};

}  // namespace Novaru::Core::Debugging::FPS
