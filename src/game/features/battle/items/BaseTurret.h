#pragma once

#include "engine/Engine.h"

class VehicleController;
namespace engine {
class Collider;
}
namespace realtime {
class NetworkView;
}

/// A deployed turret or drone, as hits and sight need it. Each enters itself in BattleController::allTurrets.
class BaseTurret : public engine::Component {
public:
    virtual realtime::NetworkView* NetworkView() const = 0;
    virtual int OwnerId() const = 0;
    virtual int Armor() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual bool IsFriend(const VehicleController& unit) const = 0;
    virtual float Height() const = 0;
    virtual engine::Collider* BodyCollider() const = 0;
    /// The look point of its tower; its position if it has no tower.
    virtual glm::vec3 LookPosition() const = 0;
};
