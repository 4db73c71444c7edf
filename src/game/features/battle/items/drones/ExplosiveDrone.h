#pragma once

#include "game/features/battle/items/drones/Drone.h"

class Blast;

/// A drone that explodes whenever it is removed: at its target, shot down, or when its time is over. Its owner's client
/// computes the damage, which also hurts friends.
class ExplosiveDrone : public Drone {
public:
    /// Until the consumable is applied it is the template's distance to explode at; then it is the blast's radius.
    float getDistanceToTarget() const { return _distanceToTarget; }

protected:
    void ApplyParameters() override;
    void OnDestroyed() override;
    float GetNewHeight() override;

private:
    engine::Ref<Blast> _blast;
    float _distanceToTarget = 1;
    std::optional<IPathGraph::Node> _spawnNode;
};
