#pragma once
#include "engine/Engine.h"

/// Announces that it was enabled or disabled, and so that its object was shown or hidden.
class StateEventSender : public engine::Component {
public:
    engine::Event<engine::Ref<StateEventSender>, bool> StateChanged;

protected:
    void OnEnabled() override { StateChanged.Raise(this, true); }
    void OnDisabled() override { StateChanged.Raise(this, false); }
};
