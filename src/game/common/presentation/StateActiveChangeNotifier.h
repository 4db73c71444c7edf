#pragma once
#include "engine/Engine.h"

/// Tells listeners when its object is switched on and off.
class StateActiveChangeNotifier : public engine::Component {
public:
    engine::Event<bool> OnActiveStateChanged;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
