#include "engine/Engine.h"

namespace Novaru::Core::Debugging::FPS {

/// A placeholder for a second frame counter, which release builds do not have.
class FPSCounter : public engine::Component {
public:
    /// The counter's intervals and thresholds.
    struct Settings {
        engine::Template StyleSheet;
        float RefreshInterval = 1;  // seconds
        float NormalFPS = 30, LowFPS = 25;
        int RoundDigits = 2;
        int MinCountingCooldown = 10;   // seconds
        int AverageCountInterval = 20;  // refreshes
    };
};

/// An installer that only holds the frame counter's settings; it binds nothing.
class FPSCounterInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container&) override {}

private:
    engine::Template _panelSettings;
    FPSCounter::Settings _settings;
};

}  // namespace Novaru::Core::Debugging::FPS

using namespace Novaru::Core::Debugging::FPS;

RECORD(FPSCounter::Settings, StyleSheet, RefreshInterval, NormalFPS, LowFPS, RoundDigits, MinCountingCooldown,
       AverageCountInterval);
COMPONENT(FPSCounter);
COMPONENT(FPSCounterInstaller, _panelSettings, _settings);
