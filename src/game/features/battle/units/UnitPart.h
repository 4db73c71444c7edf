#pragma once

#include "engine/Engine.h"

class VehicleController;

/// A component on a unit's object that does one job of the unit. The unit calls the hooks below on every client, for
/// one part after another in the template's order.
class UnitPart : public engine::Component {
public:
    /// False until the unit has joined the battle, and for good if it was refused.
    bool HasUnit() const { return _unit != nullptr; }
    VehicleController& Unit() const {
        if (!_unit) engine::ThrowMissing("the unit of a part");
        return *_unit;
    }

    /// The unit has its description and is registered with the battle, but has no side yet and is not announced.
    virtual void OnUnitCreated() {}
    virtual void OnAvailabilityChanged() {}
    virtual void OnSpeedChanged() {}
    /// The unit stands at its new place with its new armor.
    virtual void OnRespawned(bool /*isFirstTime*/) {}
    virtual void OnDied() {}
    /// The unit was killed, or has left the battle.
    virtual void OnExploded() {}

private:
    friend class VehicleController;
    VehicleController* _unit = nullptr;  // on the same object
};
