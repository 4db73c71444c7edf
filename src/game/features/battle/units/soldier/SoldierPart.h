#pragma once

#include "game/features/battle/units/SoldierController.h"

/// A part that only a soldier has.
class SoldierPart : public UnitPart {
public:
    SoldierController& Soldier() const { return dynamic_cast<SoldierController&>(Unit()); }
};
