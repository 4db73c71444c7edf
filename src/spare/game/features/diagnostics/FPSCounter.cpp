#include "game/features/diagnostics/FPSCounter.h"

using namespace Novaru::Core::Debugging::FPS;

RECORD(FPSCounter::Settings, StyleSheet, RefreshInterval, NormalFPS, LowFPS, RoundDigits, MinCountingCooldown,
       AverageCountInterval);
COMPONENT(FPSCounter);
COMPONENT(FPSCounterInstaller, _panelSettings, _settings);
