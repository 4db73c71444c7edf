#pragma once

#include "engine/physics/Physics.h"
#include "game/features/battle/units/soldier/SoldierPart.h"

/// Finds what a soldier's weapon points at, sets his two sight points, and decides whether that is a target.
class SoldierAiming : public SoldierPart {
public:
    static constexpr float SIGHT_DISTANCE = 50, AIM_DISTANCE = 200;

    /// The local player's soldier aims through the middle of the picture.
    void Gunsight();
    /// A bot, or a soldier in the automatic mode, aims from his weapon at `botAimingPoint`.
    void BotGunsight();
    /// A copy aims where its stream says, and looks for the surface there.
    void CloneGunsight();

    bool HasHit() const { return _hasHit; }
    /// The last hit of an aiming ray.
    const engine::RaycastHit& AimingHit() const { return _gunsightHit; }
    /// Friend or foe; null if there is none.
    SoldierController* SoldierUnderSight() const { return _target.Get(); }
    /// Whether the object is part of a mine that he may shoot: another's, or his own at a safe distance.
    bool IsDangerousMine(const engine::SceneObject& object) const;
    /// Whether it is part of a mine that is neither his own nor his team's. Only those does automatic fire aim at.
    bool IsEnemysMine(const engine::SceneObject& object) const;
    /// A bot holds a target that he has found for so many further decisions, whatever he then aims at.
    void SetAimingDecision(int limit) { _aimingDecisionInertiaLimit = limit; }

    /// Where his brain aims now; empty without a brain.
    std::function<glm::vec3()> botAimingPoint;

    void OnUnitCreated() override;
    void OnDied() override;

protected:
    /// The player aims after the camera has moved, so that the sight rests on what this frame shows.
    void OnLateFrame() override;

private:
    void LookAt(const glm::vec3& point);
    void Cast(const glm::vec3& origin, const glm::vec3& direction, float distance);
    void OnWeaponAimed();
    void LookUnderSight();
    void LookStraightAhead();
    bool CheckValidTarget() const;
    void Announce(int targetId, bool isAimed) const;

    engine::Inject<engine::Physics> _physics;
    engine::RaycastHit _gunsightHit;
    bool _hasHit = false, _isDangerousItem = false;
    /// The soldier under the sight, and else the one straight ahead of the weapon.
    engine::Ref<SoldierController> _target, _idealTarget;
    int _aimingDecisionInertiaLimit = 0, _aimingDecisionInertiaCount = 0;
};
