#include "game/features/battle/maps/ActivateLowPassFilter.h"

#include "engine/physics/Collider.h"
#include "game/features/battle/units/SoldierController.h"

COMPONENT(ActivateLowPassFilter, _filtres);

void ActivateLowPassFilter::OnTriggerEnter(engine::Collider& other) {
    auto* soldier = other.Owner().GetAbove<SoldierController>();
    if (!soldier || !soldier->IsMain()) return;
    _me = soldier;
    SwitchFilters(true);
}

void ActivateLowPassFilter::OnTriggerExit(engine::Collider&) {
    if (_me) SwitchFilters(false);
}

void ActivateLowPassFilter::SwitchFilters(bool isOn) {
    for (const auto& filter : _filtres)
        if (filter) filter->SetEnabled(isOn);
}
