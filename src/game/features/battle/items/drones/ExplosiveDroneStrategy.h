#pragma once
#include "game/features/battle/items/drones/DroneStrategy.h"
#include "game/features/battle/items/drones/ExplosiveDrone.h"

/// Flies at the nearest enemy, and explodes beside him.
class ExplosiveDroneStrategy : public DroneStrategy {
protected:
    /// Repeats the target for those who join, and stays far below the room server's limits at any frame rate.
    static constexpr double REPEAT_SECONDS = .2;

    /// Runs before the consumable replaces the template's distance.
    void OnWake() override {
        DroneStrategy::OnWake();
        const float distance = engine::Ref<ExplosiveDrone>(Owner().Get<ExplosiveDrone>())->getDistanceToTarget();
        _sqrDistanceToTarget = distance * distance;
    }

    void OnFrame() override {
        if (!_drone->IsAppeared()) return;
        if (ChoosesTarget()) Hunt(GetNearestEnemy(Owner().WorldPosition()), REPEAT_SECONDS);
        FlyToTarget();
        ExplodeIfNear();
    }

    void ExplodeIfNear() {
        if (IsTargetNear()) _drone->RemoveFromBattle();
    }

private:
    bool IsTargetNear() const {
        const auto centre = TargetCentre();
        return centre &&
               SquaredDistance(Owner().WorldPosition(), *centre) <= _sqrDistanceToTarget * _percentOfDistanceToExplode;
    }

    float _percentOfDistanceToExplode = .9f;
    float _sqrDistanceToTarget = 1;
};
