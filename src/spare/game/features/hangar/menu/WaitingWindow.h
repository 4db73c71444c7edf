#pragma once
#include "engine/Engine.h"

/// An overlay that is shown while the hangar waits for an operation to finish.
class WaitingWindow : public engine::Component {
public:
    /// The first instance that woke.
    static inline engine::Ref<WaitingWindow> Instance;

    void WindowWaiting(bool state, engine::Callback<> onCanceled = {});
    bool IsWindowOpen() const { return _wrapper && _wrapper->IsActive(); }

protected:
    void OnWake() override;

private:
    engine::OptionalRef<engine::SceneObject> _wrapper;
    engine::Callback<> _onCanceled;
};
