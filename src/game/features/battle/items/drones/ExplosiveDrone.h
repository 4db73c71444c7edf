#pragma once

#include "engine/physics/LayerMask.h"
#include "game/features/battle/items/drones/Drone.h"

/// A drone that explodes whenever it is removed: at its target, shot down, or when its time is over. Its owner's client
/// computes the damage, which spares nobody.
class ExplosiveDrone : public Drone {
public:
    /// Until the consumable is applied it is the template's distance to explode at; then it is the blast's radius.
    float getDistanceToTarget() const { return _distanceToTarget; }

protected:
    void ApplyParameters() override;
    void OnDestroyed() override;
    float GetNewHeight() override;

private:
    const std::string& BlastPath() const;
    void Explode();
    void ExplodeTurret(const BaseTurret& turret) const;
    void ExplodePlayer(VehicleController& unit) const;
    bool CheckVictimAvailability(const glm::vec3& point) const;

    /// What shelters from the blast.
    engine::LayerMask _vehCheckMask;
    float _distanceToTarget = 1;
    std::string _explosionLowEffectPath, _explosionHighEffectPath;
    std::optional<IPathGraph::Node> _spawnNode;
};
