/*
 * Reaches through a vehicle to the effect table of its UnitEffects part, so that adding,
 * cancelling and searching all act on that one table.
 */
#include "game/features/battle/units/effects/VCEffects.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/UnitEffects.h"

VCEffects::VCEffects(VehicleController& vehicle) : _vehicle(&vehicle) {}

VCEffects::~VCEffects() = default;

VehicleController& VCEffects::Bearer() const { return *_vehicle; }

EffectKeeper::Table& VCEffects::Held() { return _vehicle->Part<UnitEffects>().Effects(); }

// Only an effect that must be returned is refused while its id is held; an inverted call, or an
// effect without return, goes on to the base.
void VCEffects::EffectItself(const VehicleEffect& effect, bool inverted) {
    if (inverted || !effect.MustBeReturned() || !Held().contains(effect.Id()))
        EffectKeeper::EffectItself(effect, inverted);
}

const VehicleEffect* VCEffects::FindRelatedEffect(const VehicleEffect& effect) {
    for (const auto& [id, held] : Held())
        if (held.effect.UI_Id() == effect.UI_Id() && held.effect.Type() == effect.Type()) return &held.effect;
    return nullptr;
}
