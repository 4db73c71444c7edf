#pragma once

#include "game/features/battle/bots/PeriodicTask.h"
#include "game/features/battle/bots/brain/BurstRule.h"
#include "game/features/matchmaking/MatchmakerRule.h"

namespace Bots {

class BotAI;
class BotPerception;

/// Moves the point at which a bot aims: to his target, at a limited speed and with an error, or else along his path. It
/// also decides when his firearm pauses and when it reloads early. The kinds differ by their settings.
class BotAimingBehaviour {
public:
    using BotBehaviours = Novaru::Core::Enums::BotBehaviours;

    BotAimingBehaviour(const BotAimingBehaviour&) = delete;
    virtual ~BotAimingBehaviour() = default;

    /// Called in every frame.
    void Aiming();
    const glm::vec3& CurrentAimingPoint() const { return _currentAimingPoint; }
    void ResetAimingPoint();
    /// Draws whether he shoots at turrets in this life.
    void ResetChanceOfTurretAttack();

    bool ProccessShotByBurstRule();
    /// Reloads unless he sees his target.
    void FastReload() const;

protected:
    BotAimingBehaviour(BotAI& brain, BotBehaviours kind);

private:
    void AimAtEnemy();
    void LookAlongPath();
    void RefreshAimWaypoint();

    BotAI& _botAi;
    const BotPerception& _perception;
    glm::vec3 _goalGunsightPoint, _currentAimingPoint{0};
    glm::vec3 _lastSelfPosition{0}, _lastTargetPosition{0};  // when the error was last drawn
    glm::vec3 _aimWaypoint{0};                               // the error
    PeriodicTask _inaccuracyTask;
    BurstRule _burstRule;
};

struct TargetAimingBehaviour final : BotAimingBehaviour {
    explicit TargetAimingBehaviour(BotAI& brain) : BotAimingBehaviour(brain, BotBehaviours::Target) {}
};

struct FighterAimingBehaviour final : BotAimingBehaviour {
    explicit FighterAimingBehaviour(BotAI& brain) : BotAimingBehaviour(brain, BotBehaviours::Fighter) {}
};

struct AgressorAimingBehaviour final : BotAimingBehaviour {
    explicit AgressorAimingBehaviour(BotAI& brain) : BotAimingBehaviour(brain, BotBehaviours::Agressor) {}
};

/// A bot of the tutorial never fires.
struct TutorialAimingBehaviour final : BotAimingBehaviour {
    explicit TutorialAimingBehaviour(BotAI& brain);
};

}  // namespace Bots
