#pragma once
#include "engine/Engine.h"

/// Notifies subscribers when it is enabled or disabled, that is, when its object is shown or hidden.
class StateEventSender : public engine::Component {
public:
    engine::Event<engine::Ref<StateEventSender>, bool> StateChanged;

protected:
    void OnEnabled() override { StateChanged.Raise(this, true); }
    void OnDisabled() override { StateChanged.Raise(this, false); }
};
