#pragma once

#include "engine/physics/ContactListeners.h"
#include "game/features/battle/units/soldier/SoldierPart.h"
#include "game/features/effects/IUnitBody.h"

namespace engine {
class CapsuleCollider;
class NavObstacle;
}  // namespace engine

/// Something that lies on the layer "Bonus" and is picked up by walking into it.
class IBonusItem {
public:
    virtual void Activate(VehicleController& unit) = 0;

protected:
    ~IBonusItem() = default;
};

/// A soldier's colliders, the obstacle that he is to bots, and what he runs into.
class SoldierBody : public SoldierPart,
                    public IUnitBody,
                    public engine::ITriggerListener,
                    public engine::ICollisionListener {
public:
    engine::Bounds BodyMeshBounds() const override;
    engine::CapsuleCollider& BodyColliderStandalone() const { return *_bodyColliderStandalone; }
    engine::CapsuleCollider& BodyColliderMobile() const { return *_bodyColliderMobile; }
    engine::BoxCollider& HeadCollider() const { return *_headCollider; }
    /// Switches the body's and the head's colliders, and the obstacle.
    void SetSolid(bool isSolid);
    /// A bot that this client steers must not avoid itself.
    void RemoveNavMeshObstacle();

    void OnUnitCreated() override;
    void OnAvailabilityChanged() override { RefreshObstacle(); }
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnCollisionEnter(const engine::Collision& collision) override;

protected:
    void OnWake() override;

private:
    void AddObstacle();
    void RefreshObstacle();

    engine::Ref<engine::CapsuleCollider> _bodyColliderStandalone;
    /// Wider, so that a finger's aim hits more easily.
    engine::Ref<engine::CapsuleCollider> _bodyColliderMobile;
    /// Its place in the template counts from the model's joint "head", below which it is moved.
    engine::Ref<engine::BoxCollider> _headCollider;
    engine::Ref<engine::NavObstacle> _navMeshObstacle;
    /// The colliders of touched pick-ups. One is listed once for each of the soldier's colliders that touch it.
    std::vector<const engine::Collider*> _touchedBonuses;
    float _headBoxRaduisMobile = .5f;
    bool _isSolid = true;
};
