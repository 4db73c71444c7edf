#include "game/features/battle/units/VehicleController.h"
#include "game/features/soldier/Modules.h"

/// Puts the pieces of his modules on the player's own soldier. Other players' levels are not known here.
class UnitModules : public UnitPart {
public:
    void OnUnitCreated() override {
        if (Unit().IsMain()) Unit().Part<Modules>().ShowModules(Unit().VehicleId());
    }
};

COMPONENT(UnitModules);
