// The three ways in which a drone hunts.
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/items/drones/DroneStrategy.h"
#include "game/features/battle/items/drones/ExplosiveDrone.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

/// Follows the nearest enemy; the drone's tower does the rest.
class TurretDroneStrategy : public DroneStrategy {
protected:
    void OnFrame() override {
        if (ChoosesTarget()) Hunt(GetNearestEnemy(Owner().WorldPosition()), INFINITY);
    }
    void OnPhysicsStep() override { FlyToTarget(); }
};
COMPONENT(TurretDroneStrategy);

/// Flies at the nearest enemy, and explodes beside him.
class ExplosiveDroneStrategy : public DroneStrategy {
protected:
    /// Repeats the target for those who join, and stays far below the room server's limits at any frame rate.
    static constexpr double REPEAT_SECONDS = .2;

    /// Runs before the consumable replaces the template's distance.
    void OnWake() override {
        DroneStrategy::OnWake();
        const float distance = Ref<ExplosiveDrone>(Owner().Get<ExplosiveDrone>())->getDistanceToTarget();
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
COMPONENT(ExplosiveDroneStrategy, _percentOfDistanceToExplode);

/// Waits until an enemy is near and in plain view. From then on it hunts as an explosive drone does.
class ExplosiveDroneStrategyMine : public ExplosiveDroneStrategy {
public:
    void ActivateDrone() { _isActivated = true; }

protected:
    void OnFrame() override {
        if (!_drone->IsAppeared()) return;
        if (ChoosesTarget()) ChooseTarget();
        ExplodeIfNear();
    }

    void OnPhysicsStep() override {
        if (_isActivated) FlyToTarget();
    }

private:
    static constexpr const char* RPC_ACTIVATE = "ActivateDrone";

    void ChooseTarget() {
        const Enemy enemy = GetNearestEnemy(Owner().WorldPosition());
        if (!_isActivated && enemy.target && Notices(*enemy.target))
            _drone->NetworkView()->Call(RPC_ACTIVATE, realtime::CallTarget::All);
        if (_isActivated) Hunt(enemy, REPEAT_SECONDS);
    }

    bool Notices(const ITargetable& enemy) const {
        if (!enemy.BodyCollider()) return false;
        const glm::vec3 centre = enemy.BodyCollider()->WorldBounds().center;
        return glm::distance(Owner().WorldPosition(), centre) <= _drone->GetCounsumableInfo().activationRadius &&
               !Physics::Current().Linecast(_drone->AimPoint(), centre, LayerMask::Of({"Terrain", "Default"}),
                                            Triggers::Ignore);
    }

    bool _isActivated = false;
};
COMPONENT(ExplosiveDroneStrategyMine);
REMOTE_CALLS(ExplosiveDroneStrategyMine, ActivateDrone);
