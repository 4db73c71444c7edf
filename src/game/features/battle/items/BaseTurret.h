#pragma once

#include "game/features/battle/items/BattleItem.h"
#include "game/features/battle/units/ITargetable.h"

class SoundSetItem;
class TurretTower;
class VehicleEffect;
struct ShellHitEvent;
namespace engine {
class AudioSource;
}

/// A deployed turret or drone: its health, its lifetime and its side. Its owner's client alone takes the hits on it and
/// removes it. Each enters itself in BattleController::allTurrets. An override of a hook calls its base.
class BaseTurret : public BattleItem, public ITargetable {
public:
    int ID() const override { return _viewID; }
    realtime::NetworkView* NetworkView() const override;
    engine::SceneObject& MyTransform() const override { return Owner(); }
    /// The first solid collider at or below it.
    engine::Collider* BodyCollider() const override;
    glm::vec3 AimPoint() const override;
    glm::vec3 CritAimPoint() const override { return AimPoint(); }
    int Armor() const override { return _armor; }
    int MaxArmor() const override { return _maxArmor; }
    bool IsAlive() const override { return Armor() > 0; }
    bool IsInvulnerable() const override { return false; }
    int TakeHit(const Hit& hit) const override;
    void PlayVictimHitEffect(const glm::vec3& point, const glm::vec3& normal) const override;

    /// Whether it has unfolded, and so can act.
    bool IsAppeared() const;
    double RemainTime() const { return InstantiationTime() + _duration - NetworkTime(); }
    virtual bool IsFriend(const VehicleController& unit) const;
    /// A turret counts as its own friend.
    bool IsFriend(const BaseTurret& turret) const;
    float Height() const;
    /// Null if it has none.
    TurretTower* Tower() const;
    /// The look point of its tower; its position if it has no tower.
    virtual glm::vec3 LookPosition() const;

    // ---- remote calls
    void ChangeHealth(int health);
    /// Gives a copy the turret's health and position. A negative health is a request for them, which the master
    /// answers.
    void SynchronizeTurret(int health, glm::vec3 position);
    /// Tells a copy when the turret was set down.
    void SynchronizeTime(double instantiationTime);
    /// Passes the target on to the tower.
    void SetTarget(int targetId);

protected:
    void OnWake() override;
    void OnItemCreated() override;
    void OnDestroyed() override;
    /// Takes its times and its armor from the consumable, and passes each effect to ApplyParameter.
    virtual void ApplyParameters();
    virtual void ApplyParameter(const VehicleEffect& effect) = 0;

    /// It is thrown, as a drone is, and not set down.
    bool _isThrowing = false;

private:
    void PutTurret();
    void OnShellHit(const ShellHitEvent& hit);
    bool IsHurtByBulletsOf(int attackerId) const;
    void OnDestroyEffects();

    std::string _explosionPrefabPath, _hitPrefabPath;
    engine::OptionalRef<SoundSetItem> _deathSounds, _hitSounds;
    float _appearingTime = 1, _duration = 10;
    int _maxArmor = 150;

    engine::Ref<engine::Collider> _bodyColider;
    engine::Ref<engine::AudioSource> _hitAudioSource;
    engine::Ref<TurretTower> _tower;
    int _armor = 0, _viewID = 0;
};
