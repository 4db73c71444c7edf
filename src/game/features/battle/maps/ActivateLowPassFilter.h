#pragma once
#include "engine/sound/AudioListener.h"

class SoldierController;
namespace engine {
class Collider;
}

/// A trigger volume, such as a cellar, that muffles sounds while the player's own soldier is inside it.
class ActivateLowPassFilter : public engine::Component {
public:
    void OnTriggerEnter(engine::Ref<engine::Collider> other);
    void OnTriggerExit(engine::Ref<engine::Collider> other);

private:
    void SwitchFilters(bool isOn);

    std::vector<engine::Ref<engine::AudioLowPassFilter>> _filtres;
    engine::Ref<SoldierController> _me;
};
