#pragma once

#include "engine/physics/ContactListeners.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/features/battle/items/ILandmine.h"

class Blast;
class SoundSetItem;
struct ItemShotEvent;
namespace engine {
class SphereCollider;
}

/// A mine. Once armed it explodes when an enemy comes near, when it is shot, or in another's blast. Its owner's client
/// decides that and computes the damage; the others show the blast when it disappears.
class Landmine : public BattleItem, public ILandmine, public engine::ITriggerListener {
public:
    /// As a `killerId`, credits the explosion to the item's owner.
    static constexpr int NO_KILLER = -1;

    int OwnerID() const override { return BattleItem::OwnerID(); }

    /// Both do nothing unless this client owns it and it is armed.
    void ForceExplode(int killerId);
    /// For a mine that lies in another item's blast.
    void ForceExplodeWithDelay() { ExplodeDelay(); }
    /// Removes it without an explosion.
    void SoftDestroy();

    void OnTriggerEnter(engine::Collider& other) override { OnContact(other); }
    void OnTriggerStay(engine::Collider& other) override { OnContact(other); }

protected:
    void OnItemCreated() override;
    void OnDestroyed() override;
    virtual void OnContact(engine::Collider& other);
    virtual void ApplyParameters();
    virtual void CheckVictimForExplode(engine::Collider& other);
    /// Whether the collider is an enemy's: that of a unit in the fight, or of a turret.
    bool IsEnemy(const engine::Collider& other) const;
    void ArmAfterActivationTime();
    virtual void RadiusExplode(int killerId);
    /// It has exploded, or is being removed without a blast.
    bool IsSpent() const { return _exploded || _isTeamWin; }

    engine::Ref<engine::SphereCollider> _sphereCollider;

private:
    void Activation() { _activated = true; }
    void PutCorrectly();
    float GetBottomY() const;
    engine::Routine ExplodeDelay();
    void NetworkDestroy(const ItemShotEvent& itemAndKiller);
    void SoftDestroyByBot(int playerId);

    void ShowExplosion() const;

    engine::Ref<Blast> _blast;
    float _explosionFromAnotherMineDelay = .05f;
    engine::Ref<SoundSetItem> _sounds;
    bool _activated = false, _exploded = false;
    bool _isTeamWin = false;  // it is being removed without an explosion
};
