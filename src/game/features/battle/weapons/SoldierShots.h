#pragma once
#include "game/features/battle/units/soldier/SoldierPart.h"

/// One shot of a firearm.
struct Shot {
    bool hasHit = false;
    glm::vec3 point{0}, normal{0};
    /// Null for a wall, the ground, a mine or a turret.
    VehicleController* victim = nullptr;
    int damage = 0;
};

/// Works out what a soldier's shot hits, and shows it. Every client shows it; only his owner books the damage.
class SoldierShots : public SoldierPart {
public:
    /// He is alive and in the fight, which is not over, and his hands are free.
    bool MayShoot() const;
    /// The shot at what is under his sight; a mine or turret there is hit at once. None if that is a friend, or a unit
    /// that is out of the fight.
    std::optional<Shot> Aim() const;
    void Shoot(const Shot& shot) const;
    /// Shows the local player the damage that he has done, over his victim.
    static void IndicateDamage(const VehicleController& victim, int damage);

    /// The remote call that starts his reload on every client.
    void Reload(int playerId, float seconds);

    void OnUnitCreated() override;

private:
    void HitLandmine(const engine::SceneObject& mine) const;
    void HitTurret(const engine::SceneObject& object) const;
    void PlayShotEffect(const glm::vec3& target) const;
    void ShowMiss(const Shot& shot) const;
    void ShowHit(const Shot& shot) const;
    void Book(const Shot& shot) const;

    bool _hasRefusedReload = false;
};
