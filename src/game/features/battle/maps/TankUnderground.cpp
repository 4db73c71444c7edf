#include "engine/physics/Collider.h"
#include "engine/physics/ContactListeners.h"
#include "game/features/battle/units/VehicleController.h"

/// A trigger below the map: a unit of this client that falls into it is put back, with the armor that it has.
class TankUnderground : public engine::Component, public engine::ITriggerListener {
public:
    void OnTriggerEnter(engine::Collider& other) override {
        auto* unit = other.Owner().GetAbove<VehicleController>();
        // All of a unit's colliders enter; only its body counts, or it would respawn once for each.
        if (!unit || !unit->IsMine() || &other != unit->BodyCollider()) return;
        const bool wasAvailable = unit->IsAvailable();
        unit->MakeRespawn(true, false, false);
        unit->SetIsAvailable(wasAvailable);
    }
};

COMPONENT(TankUnderground);
