#pragma once

#include "game/features/battle/units/UnitPart.h"
#include "game/features/battle/units/effects/EffectKeeper.h"

/// The effects that are in force on a unit. They end by their time, and with the unit's life.
class UnitEffects : public UnitPart, public EffectKeeper {
public:
    /// By effect id.
    Table& Effects() { return _effects; }
    /// Cancels the effects whose time is over, but for those of the type None.
    void UpdateVehicleBonusEffects();

    void OnUnitCreated() override;
    void OnExploded() override;

private:
    VehicleController& Bearer() const override { return Unit(); }
    Table& Held() override { return _effects; }

    Table _effects;
};
