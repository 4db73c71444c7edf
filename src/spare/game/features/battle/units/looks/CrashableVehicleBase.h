#pragma once

#include "engine/Engine.h"

struct KillEvent;

/// The base of a unit's wreck. It sends DeathAnimationDone when the player's own unit is killed.
class CrashableVehicleBase : public engine::Component {
protected:
    void OnWake() override;
    virtual void OnTankKilled(const KillEvent& kill);
};

/// A soldier leaves no wreck.
class MortalSoldier : public CrashableVehicleBase {};
