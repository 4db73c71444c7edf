#include "game/features/diagnostics/ProfilerEnabler.h"

#include "engine/runtime/Profiler.h"

COMPONENT(ProfilerEnabler);

void ProfilerEnabler::OnWake() {
    engine::Path file = _runtime->DataFolder() / "profiler.raw";
    engine::Profiler::LogTo(file);
    engine::LogInfo("The profiler writes its log to {}", file.string());
}
