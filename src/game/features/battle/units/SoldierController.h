#pragma once

#include "game/features/battle/units/VehicleController.h"

/// A soldier in a battle.
class SoldierController : public VehicleController {
public:
    engine::Collider* BodyCollider() const override { return _bodyCollider.Get(); }

private:
    engine::OptionalRef<engine::Collider> _bodyCollider;
};
