#include "engine/Engine.h"
#include "engine/runtime/Profiler.h"

/// For a test device: has the profiler write its log into the data folder for the rest of the run.
class ProfilerEnabler : public engine::Component {
protected:
    void OnWake() override {
        engine::Path file = _runtime->DataFolder() / "profiler.raw";
        engine::Profiler::LogTo(file);
        engine::LogInfo("The profiler writes its log to {}", file.string());
    }

private:
    engine::Inject<engine::Runtime> _runtime;
};

COMPONENT(ProfilerEnabler);
