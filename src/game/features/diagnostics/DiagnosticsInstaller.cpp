#include "game/features/diagnostics/AnrDetector.h"
#include "game/features/diagnostics/FPSCalculator.h"
#include "platform/Build.h"

/// Gives a debug build its displays, its keys for screenshots and its watch for freezes. Other builds get nothing.
class DiagnosticsInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
    void OnStart() override;

private:
    engine::Template _displays;
    engine::Ref<FPSCalculator> _frameRate;
};

COMPONENT(DiagnosticsInstaller, _displays);

void DiagnosticsInstaller::InstallBindings(engine::Container& container) {
    if (!platform::Build().isDebug) return;
    container.Bind<AnrDetector>();
    _frameRate = &container.BindTemplate<FPSCalculator>(_displays);
}

void DiagnosticsInstaller::OnStart() {
    if (_frameRate) _frameRate->InitFpsCalculations();
}
