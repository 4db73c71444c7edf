#pragma once
#include "engine/Engine.h"

class BaseTurret;
class BonusItem;
class VehicleController;

namespace Bots {

class BotAI;

/// What a bot notices of the battle: his target, a hostile turret and the nearest pick-up. BotAI calls the searches.
class BotPerception {
public:
    /// A new target must lie within so many degrees in front of the head.
    static constexpr float FIELD_OF_VIEW = 160;

    explicit BotPerception(BotAI& brain) : _brain(brain) {}
    BotPerception(const BotPerception&) = delete;

    // ---- the target
    VehicleController* Target() const { return _target.Get(); }
    bool IsTargetVisible() const { return _targetVisible; }
    /// The way to the target is short enough for a chase.
    bool IsTargetClose() const;
    bool IsCurrentTargetVisibleOrClose() const { return _target && (_targetVisible || IsTargetClose()); }
    bool TargetIsLookingOnMe() const;
    bool TargetIsTryShootingOnMe() const;
    void OnTakesDamage(int attackerId);
    void ForgetTarget() { _target = nullptr; }
    /// Forgets the target if it is this player.
    void ForgetTarget(int playerId);

    void SelectEnemyAsTarget();
    void CurrentTargetVisibilityCheck();
    /// Measures the way on foot, which takes a search for a path.
    void CalculateCurrentTargetDistance();
    /// Measures the straight distance.
    void UpdateTargetDistance();

    /// Whether the unit is a living enemy, and no bot while `HumanTargetPreference` is set.
    bool IsPrey(const VehicleController* unit) const;

    // ---- a hostile turret
    BaseTurret* TargetTurret() const { return _targetTurret.Get(); }
    void VisibleTurretsSearch();

    // ---- pick-ups
    static bool IsOnOffer(const BonusItem* item);
    BonusItem* ClosestItem() const { return _closestItem.Get(); }
    /// The point of the navigation mesh beside the pick-up that CheckBonusItemExists returned last.
    const glm::vec3& NavMeshHit() const { return _navMeshHit; }
    void FindAnyBonus() { FindClosestBonus(true); }
    /// With `anyBonus` false it keeps its choice unless a pick-up lies within its seeking radius.
    void FindClosestBonus(bool anyBonus);
    /// The chosen pick-up if it is still worth going for; otherwise it is forgotten.
    BonusItem* CheckBonusItemExists();
    /// Claims a pick-up, so that no other bot goes for it. Null only releases the claim.
    void ClaimBonus(BonusItem* item) const;

    /// Forgets the target, the turret and the pick-up.
    void ForgetAll();

    /// The straight metres between the two bodies.
    float TargetDistance = 0;
    /// Whether he ignores bots as targets. Drawn anew every few seconds in a deathmatch.
    bool HumanTargetPreference = false;

private:
    void SelectClosestVisibleTarget();
    bool CheckTargetVisibility(const VehicleController& unit) const;
    bool CheckIfHumanTargetPreference() const;
    /// What a ray meets first: the unit, null for a wall, and the distance in metres.
    std::pair<const VehicleController*, float> Look(const glm::vec3& from, const glm::vec3& direction) const;
    float DistanceAheadOfTarget() const;

    /// The pick-up that each bot is heading for, by player id.
    static inline engine::PerRun<std::map<int, engine::Ref<BonusItem>>> _bonusesAttempts;

    BotAI& _brain;
    engine::Ref<VehicleController> _target;
    engine::Ref<BaseTurret> _targetTurret;
    engine::Ref<BonusItem> _closestItem;
    glm::vec3 _navMeshHit{0};
    bool _targetVisible = false;
    /// The metres to walk to the target; the largest float if there is no way.
    float _currentTargetDistance = 0;
};

}  // namespace Bots
