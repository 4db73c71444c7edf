#pragma once

#include "game/features/battle/units/effects/EffectKeeper.h"

/// Works on a unit's effects from outside the unit.
class VCEffects : public EffectKeeper {
public:
    explicit VCEffects(VehicleController& vehicle);
    virtual ~VCEffects();

    /// Refuses an effect whose id is in use.
    void EffectItself(const VehicleEffect& effect, bool inverted) override;
    /// Cancels the effects whose time is over, whatever their type.
    void UpdateEffects() { CancelEnded(false); }
    /// The effect in force that the given one would extend; null if there is none.
    const VehicleEffect* FindRelatedEffect(const VehicleEffect& effect);

private:
    VehicleController& Bearer() const override;
    Table& Held() override;

    engine::Ref<VehicleController> _vehicle;
};
