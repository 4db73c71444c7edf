#pragma once
#include "engine/Engine.h"

class BonusItem;

namespace Bots {

class BotAI;

/// Holds a bot's goal on the map. Most functions choose a new goal of one kind; `BotAI::UpdatePath` then sends him
/// there.
class BotGoals {
public:
    explicit BotGoals(BotAI& brain) : _brain(brain) {}
    BotGoals(const BotGoals&) = delete;

    const glm::vec3& GoalPosition() const { return _goalPosition; }

    void FindDestinationWithoutTarget();
    void FindEnemyTeam();
    void GoToLastDeathOfAlly();
    /// The nearest enemy, seen or not.
    void DirectDestinationToTargetPosition() { _goalPosition = GetClosestTargetPosition(); }
    void FindBotDestinationCloseToTarget();
    void EscapeOutSight();
    void CreateKeepDistancePath();

    /// False if there is no pick-up to go for. Without `force` it stays with one that it is heading for.
    bool GetBonusPosition(bool force);
    /// Claims the pick-up if that is the goal, and releases the last claim otherwise.
    void ClaimBonusOfGoal();
    /// True once when the pick-up that he was heading for has been taken or has gone.
    bool GiveUpLostBonus();

    /// The zero vector if no team-mate's death is remembered.
    glm::vec3 LastDeathOfAllyPosition{0};

private:
    glm::vec3 GetClosestTargetPosition() const;
    void SetGoalPosition(const glm::vec3& position, int radius, bool haveTarget);

    BotAI& _brain;
    glm::vec3 _goalPosition{0};
    std::optional<glm::vec3> _attemptToGoForBonusAtLocation;
    engine::Ref<BonusItem> _attemptToGoForBonus;
    bool _goingForBonus = false;
};

}  // namespace Bots
