#pragma once
#include "engine/Engine.h"

/// An overlay for the time in which the hangar waits for something.
class WaitingWindow : public engine::Component {
public:
    /// The first one that woke.
    static inline engine::Ref<WaitingWindow> Instance;

    void WindowWaiting(bool state, engine::Callback<> onCanceled = {});
    bool IsWindowOpen() const { return _wrapper && _wrapper->IsActive(); }

protected:
    void OnWake() override;

private:
    engine::OptionalRef<engine::SceneObject> _wrapper;
    engine::Callback<> _onCanceled;
};
