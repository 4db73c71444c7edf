/*
 * Makes a drone lie still until an enemy is noticed, then lets the inherited hunting and flying
 * run. The copy that chooses targets makes the decision and sends it as a remote call, and the
 * handler of that call sets the flag that the physics step waits for.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/items/drones/ExplosiveDroneStrategy.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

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
    // Must match the method's name in REMOTE_CALLS, as the call is made by name.
    static constexpr const char* RPC_ACTIVATE = "ActivateDrone";

    void ChooseTarget() {
        const Enemy enemy = GetNearestEnemy(Owner().WorldPosition());
        // The flag is not set here but in ActivateDrone. Should a second call go out before the
        // first has arrived, it changes nothing, since the handler only sets the flag to true.
        if (!_isActivated && enemy.target && Notices(*enemy.target))
            _drone->NetworkView()->Call(RPC_ACTIVATE, realtime::CallTarget::All);
        if (_isActivated) Hunt(enemy, REPEAT_SECONDS);
    }

    bool Notices(const ITargetable& enemy) const {
        if (!enemy.BodyCollider()) return false;
        // The distance is measured to the middle of the body, not to its nearest side, so a large
        // enemy must come closer than its edge suggests.
        const glm::vec3 centre = enemy.BodyCollider()->WorldBounds().center;
        return glm::distance(Owner().WorldPosition(), centre) <= _drone->GetCounsumableInfo().activationRadius &&
               !Physics::Current().Linecast(_drone->AimPoint(), centre, LayerMask::Of({"Terrain", "Default"}),
                                            Triggers::Ignore);
    }

    bool _isActivated = false;
};
COMPONENT(ExplosiveDroneStrategyMine);
REMOTE_CALLS(ExplosiveDroneStrategyMine, ActivateDrone);
