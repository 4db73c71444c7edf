#pragma once

class ITargetable;
class TurretTower;

/// How a tower chooses its target: the first accessible enemy, units before turrets.
class TurretWeaponSearchStrategy {
public:
    explicit TurretWeaponSearchStrategy(const TurretTower& tower) : _tower(tower) {}

    /// Null if there is none.
    ITargetable* GetTarget() const;

private:
    const TurretTower& _tower;
};
