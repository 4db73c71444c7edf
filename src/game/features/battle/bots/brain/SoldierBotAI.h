#pragma once

#include "game/features/battle/bots/brain/BotAI.h"

namespace engine {
class Physics;
}

namespace Bots {

/// The brain of a soldier. Its agent walks him to his goal while he faces his aim; the move axes only animate him. See
/// also SoldierBotAIPerception.cpp and SoldierBotAIGoals.cpp.
class SoldierBotAI : public BotAI {
public:
    /// The agent's metres a second for each point of the unit's `speed`.
    static constexpr float PACE = .12f;

    /// The sideways and the forward axis that walk towards `corner` while facing `aim`.
    static glm::vec2 AxesTowards(const glm::vec3& position, const glm::vec3& corner, const glm::vec3& aim);

    void Initialize(VehicleController& unit) override;
    BonusItem* CheckBonusItemExists() override;

    void DirectDestinationToTargetPosition() override { goalPosition = GetClosestTargetPosition(); }
    void FindBotDestinationCloseToTarget() override;
    void FindDestinationWithoutTarget() override;
    void FindEnemyTeam() override;
    void GoToLastDeathOfAlly() override;
    void CreateKeepDistancePath() override;
    void EscapeOutSight() override;
    bool GetBonusPosition(bool force) override;
    void UpdatePath() override;
    bool CheckIfPathEnded() override;
    void SetShootingMode(bool isOn) override;

protected:
    void OnDestroyed() override;
    void OnGetMasterStatus() override;
    void LostMasterStatus(int masterId) override;
    void OnStunBehaviourStart(const StunEvent& stun) override;
    void BotMove() override;
    void ClearPath() override;
    void SelectClosestVisibleTarget() override;
    void CalculateCurrentTargetDistance() override;
    bool CheckTargetVisibility(const VehicleController& unit) const override;

private:
    void CeaseFire();
    void CreateNewPath();
    void MoveToPosition();
    engine::Routine ExplosionStun();
    void SetGoalPosition(const glm::vec3& position, int radius, bool haveTarget);
    glm::vec3 GetClosestTargetPosition() const;
    bool IsPrey(const VehicleController* unit) const;
    /// The first unit or wall that a look from there meets: the unit, and the metres to it.
    std::pair<const VehicleController*, float> Look(const glm::vec3& from, const glm::vec3& direction) const;
    static bool IsOnOffer(const BonusItem* item);

    engine::Inject<engine::Physics> _physics;
    /// The point of the navigation mesh beside the chosen pick-up.
    glm::vec3 _navMeshHit{0};
    std::optional<glm::vec3> _attemptToGoForBonusAtLocation;
    engine::Ref<BonusItem> _attemptToGoForBonus;
    bool _goingForBonus = false, _shootingModeActive = false;
};

}  // namespace Bots
