/*
 * Sets off the blast when the drone is destroyed and picks its hovering height. Damage is dealt
 * only where DealsDamage holds, while the blast is shown wherever effects may be.
 */
#include "game/features/battle/items/drones/ExplosiveDrone.h"

#include "game/features/battle/items/Blast.h"
#include "game/features/battle/items/drones/DroneStrategy.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"

using namespace engine;

COMPONENT(ExplosiveDrone, _blast, _distanceToTarget);

void ExplosiveDrone::ApplyParameters() {
    Drone::ApplyParameters();
    _distanceToTarget = GetCounsumableInfo().radius;
}

/// Without a target it waits at the height of the nearest waypoint.
float ExplosiveDrone::GetNewHeight() {
    const auto* strategy = Owner().Get<DroneStrategy>();
    // Looked up once and then kept, so the waiting height does not jump when another waypoint
    // becomes the nearest.
    if (!_spawnNode && _pathGraph) _spawnNode = _pathGraph->GetNearestNode(Owner().WorldPosition());
    if (!_spawnNode || (strategy && strategy->GetMoveTarget())) return Drone::GetNewHeight();
    return _spawnNode->position.y + Drifting();
}

void ExplosiveDrone::OnDestroyed() {
    if (MayShowEffects()) {
        if (DealsDamage()) _blast->Explode(OwnerID());
        _blast->Show();
    }
    Drone::OnDestroyed();
}
