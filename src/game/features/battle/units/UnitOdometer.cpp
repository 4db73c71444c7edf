#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"

/// Counts the metres that the local player's unit covers over the ground. The jump to a spawn point is none of them.
class UnitOdometer : public UnitPart {
public:
    void OnRespawned(bool) override { _lastPlace.reset(); }

protected:
    void OnFrame() override {
        if (!HasUnit() || !Unit().IsMain() || BattleController::IsBattleFinished()) return;
        const glm::vec2 place{Unit().Position().x, Unit().Position().z};
        if (_lastPlace) Unit().AddToOdometer(glm::distance(*_lastPlace, place));
        _lastPlace = place;
    }

private:
    std::optional<glm::vec2> _lastPlace;
};

COMPONENT(UnitOdometer);
