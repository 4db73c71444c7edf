#pragma once

#include "engine/Engine.h"

class Drone;
class ITargetable;
namespace realtime {
class Client;
}

/// Decides where the drone on its object flies. The master chooses the target, and tells the others.
class DroneStrategy : public engine::Component {
public:
    ITargetable* GetMoveTarget() const { return _moveTarget.Get(); }
    /// A remote call. The id is a turret's view id or a unit's player id; an unknown one changes nothing.
    void SetMoveTarget(int id, bool isTurret);

protected:
    struct Enemy {
        ITargetable* target = nullptr;
        bool isTurret = false;
    };

    void OnWake() override;
    /// This client is the master, and the drone is active.
    bool ChoosesTarget() const;
    /// The nearest enemy unit, turret or drone that can be hurt.
    Enemy GetNearestEnemy(const glm::vec3& position) const;
    /// Sets the target; an empty `enemy` clears it. The other clients are told of a new target at once, and of the same
    /// one again after `repeatSeconds`.
    void Hunt(const Enemy& enemy, double repeatSeconds);
    /// The centre of the target's body; none without a target in the fight.
    std::optional<glm::vec3> TargetCentre() const;
    void FlyToTarget();

    engine::Ref<Drone> _drone;

private:
    engine::Inject<realtime::Client> _client;
    engine::Ref<ITargetable> _moveTarget;
    int _targetId = 0;  // as last announced by this client
    double _announcementTime = 0;
};
