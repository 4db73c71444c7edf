#include "game/features/battle/maps/ActivateLowPassFilter.h"

#include "engine/physics/Collider.h"
#include "game/features/battle/units/SoldierController.h"

COMPONENT(ActivateLowPassFilter, _filtres);

void ActivateLowPassFilter::OnTriggerEnter(engine::Collider& other) {
    auto* soldier = other.Owner().GetAbove<SoldierController>();
    if (!soldier || !soldier->IsMain()) return;
    _me = soldier;
    ++_myCollidersInside;
    SwitchFilters(true);
}

void ActivateLowPassFilter::OnTriggerExit(engine::Collider& other) {
    if (_me && other.Owner().GetAbove<SoldierController>() == _me.Get() && --_myCollidersInside == 0)
        SwitchFilters(false);
}

void ActivateLowPassFilter::SwitchFilters(bool isOn) {
    for (const auto& filter : _filtres)
        if (filter) filter->SetEnabled(isOn);
}
