/*
 * Looks up the pattern in the unit's data once the unit is created, and has the body kit draw it.
 */
#include "game/features/battle/units/VehicleController.h"
#include "game/features/soldier/BodykitController.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"

/// Paints a unit with the pattern that its player has chosen.
class UnitCamouflage : public UnitPart {
public:
    void OnUnitCreated() override {
        const int patternId = Unit().Data().patternId;
        // 0 stands for no pattern; an id that the pool does not know also leaves the unit
        // unpainted.
        if (patternId == 0) return;
        if (auto pattern = ShopItemPool<Pattern>::Find(patternId))
            Unit().Part<BodykitController>().DrawCamouflage(std::move(pattern), Unit().VehicleId());
    }
};

COMPONENT(UnitCamouflage);
