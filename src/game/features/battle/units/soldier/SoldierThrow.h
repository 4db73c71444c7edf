#pragma once

#include "engine/physics/Physics.h"
#include "game/features/battle/units/soldier/SoldierPart.h"

class ConsumableInfo;
class Grenade;
struct HandAnimationEvent;
namespace realtime {
class NetworkObjects;
}

/// A soldier's throw of a grenade, and his setting down of a turret or drone. His owner runs it; the other clients only
/// move his arm.
class SoldierThrow : public SoldierPart {
public:
    enum class Kind { Grenade = 0, Deployable = 2 };

    void ThrowConsumableHandler(Kind kind, const ConsumableInfo& consumable);
    /// Both do nothing for a player's soldier.
    void BotGrenadeHandler();
    void BotDroneHandler(const std::string& prefabName, int consumableId);
    /// Drops the grenade in his hand.
    void UnexpectedThrow();

    void OnUnitCreated() override;

protected:
    void OnDestroyed() override { DiscardGrenade(); }

private:
    void Start(Kind kind, const std::string& prefabName, int consumableId);
    engine::Routine ThrowGrenade(std::string prefabName, int consumableId);
    engine::Routine ThrowTurret(std::string prefabName, int consumableId);
    float RaiseArm(Kind kind);
    float LengthOf(Kind kind) const;
    void GetGrenade(const std::string& prefabName, int consumableId);
    std::optional<engine::RaycastHit> WallBeforeHand() const;
    bool ClearWall(const glm::vec3& direction) const;
    void ReleaseGrenade(const glm::vec3& direction);
    void DiscardGrenade();
    void End();
    engine::Routine TakeGunAfterDrop();
    void TakeGunAgain();

    void HandAnimationHandler(const HandAnimationEvent& animation);
    engine::Routine MoveArmOfCopy(float seconds, bool restartsReload);

    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Ref<engine::SceneObject> _grenadeHolder;
    engine::Ref<Grenade> _grenade;
    engine::Routine _throwing;
};
