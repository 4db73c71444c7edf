/*
 * Finds the nearest enemy on the master client, announces it by a remote call, and steers the
 * drone to the centre of its body. Hunt sets the target locally and SetMoveTarget sets the same
 * field when a call arrives, so FlyToTarget need not know which of them chose it.
 */
#include "game/features/battle/items/drones/DroneStrategy.h"

#include "engine/physics/Collider.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/drones/Drone.h"
#include "game/features/battle/units/VehicleController.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

COMPONENT(DroneStrategy);
REMOTE_CALLS(DroneStrategy, SetMoveTarget);

namespace {
constexpr const char* RPC_SET_MOVE_TARGET = "SetMoveTarget";
}

void DroneStrategy::OnWake() { _drone = Owner().Get<Drone>(); }

void DroneStrategy::SetMoveTarget(int id, bool isTurret) {
    if (!isTurret) {
        if (VehicleController* unit = BattleController::FindVehicle(id)) _moveTarget = unit;
    } else if (const auto* turret = BattleController::allTurrets->Find(id)) {
        _moveTarget = turret->Get();
    }
}

bool DroneStrategy::ChoosesTarget() const { return _client->IsMasterClient() && _drone->IsAppeared(); }

DroneStrategy::Enemy DroneStrategy::GetNearestEnemy(const glm::vec3& position) const {
    Enemy nearest;
    float least = INFINITY;
    const auto consider = [&](ITargetable& candidate, bool isTurret) {
        const float distance = SquaredDistance(position, candidate.MyTransform().WorldPosition());
        // The least distance starts at infinity, so the first fit candidate is taken; of two
        // equally near ones the earlier stays.
        if (distance >= least || !candidate.IsAlive() || candidate.IsInvulnerable()) return;
        nearest = {&candidate, isTurret};
        least = distance;
    };
    for (const auto& [id, unit] : *BattleController::allVehicles)
        if (unit && unit->IsAvailable() && !_drone->IsFriend(*unit)) consider(*unit, false);
    for (const auto& [id, turret] : *BattleController::allTurrets)
        if (turret && !_drone->IsFriend(*turret)) consider(*turret, true);
    return nearest;
}

void DroneStrategy::Hunt(const Enemy& enemy, double repeatSeconds) {
    _moveTarget = enemy.target;
    const double now = engine::Time().scaled;
    // An unchanged target is held back until the pause is over: announced at 10.0 with a pause of
    // .2, it goes out again from 10.2. With an infinite pause it is not repeated.
    if (!enemy.target || (enemy.target->ID() == _targetId && now < _announcementTime + repeatSeconds)) return;
    _targetId = enemy.target->ID();
    _announcementTime = now;
    _drone->NetworkView()->Call(RPC_SET_MOVE_TARGET, realtime::CallTarget::All, {_targetId, enemy.isTurret});
}

std::optional<glm::vec3> DroneStrategy::TargetCentre() const {
    // For a dead target or a body that is not working there is no centre, and FlyToTarget then
    // gives the drone no new order.
    const engine::Collider* body = _moveTarget && _moveTarget->IsAlive() ? _moveTarget->BodyCollider() : nullptr;
    if (!body || !body->IsWorking()) return std::nullopt;
    return body->WorldBounds().center;
}

void DroneStrategy::FlyToTarget() {
    if (const auto centre = TargetCentre()) _drone->MoveOnPosition(*centre);
}
