#pragma once
#include "engine/Engine.h"

/// Raises an event when its object is switched on or off.
class StateActiveChangeNotifier : public engine::Component {
public:
    engine::Event<bool> OnActiveStateChanged;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
