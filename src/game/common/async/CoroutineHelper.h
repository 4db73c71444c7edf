#pragma once
#include "engine/Engine.h"

/// A component that lives for the whole run and hosts routines for code that is not a component.
class CoroutineHelper : public engine::Component {
public:
    /// `CoroutineHelper::Start([&](auto& host) { return BlinkingRoutine(host, lamp, 1); })`
    static engine::Routine Start(const std::function<engine::Routine(engine::Component& host)>& begin) {
        return begin(*_instance);
    }
    static void Stop(engine::Routine& routine) { routine.Stop(); }

protected:
    void OnWake() override;

private:
    static inline engine::Ref<CoroutineHelper> _instance;
};
