/*
 * Ends a unit's effects, by a check each second for those whose time is over and all at once when
 * it explodes, through EffectKeeper's owner-only cancelling.
 */
#include "game/features/battle/units/effects/UnitEffects.h"

#include "game/features/battle/units/VehicleController.h"

COMPONENT(UnitEffects);

namespace {
constexpr float TICK_SECONDS = 1;
}

void UnitEffects::OnUnitCreated() {
    engine::CallRepeatedly(engine::On<&UnitEffects::UpdateVehicleBonusEffects>(this), TICK_SECONDS, TICK_SECONDS);
}

void UnitEffects::UpdateVehicleBonusEffects() {
    if (Unit().IsAvailable()) CancelEnded(true);
}

void UnitEffects::OnExploded() {
    if (Unit().IsAvailable()) CancelAllEffects();
}
