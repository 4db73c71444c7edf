#pragma once
#include "engine/physics/ContactListeners.h"
#include "engine/sound/AudioListener.h"

class SoldierController;

/// A trigger volume, such as a cellar, that muffles sounds while the player's own soldier is inside it.
class ActivateLowPassFilter : public engine::Component, public engine::ITriggerListener {
public:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void SwitchFilters(bool isOn);

    std::vector<engine::Ref<engine::AudioLowPassFilter>> _filtres;
    engine::Ref<SoldierController> _me;
    int _myCollidersInside = 0;
};
