#pragma once

#include "engine/Engine.h"

struct EventInfo_II;

/// The base of a unit's wreck. It sends DeathAnimationDone when the player's own unit is killed.
class CrashableVehicleBase : public engine::Component {
protected:
    void OnWake() override;
    virtual void OnTankKilled(const EventInfo_II& kill);
};

/// A soldier leaves no wreck.
class MortalSoldier : public CrashableVehicleBase {};
