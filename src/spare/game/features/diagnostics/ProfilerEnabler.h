#pragma once
#include "engine/Engine.h"

/// For a test device: has the profiler write its log into the data folder for the rest of the run.
class ProfilerEnabler : public engine::Component {
protected:
    void OnWake() override;

private:
    engine::Inject<engine::Runtime> _runtime;
};
