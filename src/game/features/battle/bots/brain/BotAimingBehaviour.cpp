#include "game/features/battle/bots/brain/BotAimingBehaviour.h"

#include "engine/navigation/NavAgent.h"
#include "game/common/random/RandomTools.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"

using namespace engine;

namespace Bots {

namespace {
constexpr float ERROR_SECONDS = .5f;
constexpr float STANDING_ERROR_SHARE = .5f;
constexpr float FIRST_AIM_DISTANCE = 50;
constexpr float PATH_LOOK_HEIGHT = 1.2f;
}  // namespace

BotAimingBehaviour::BotAimingBehaviour(BotAI& brain, BotBehaviours kind)
    : botAI(brain),
      goalGunsightPoint(brain.Owner().Forward() * FIRST_AIM_DISTANCE),
      _inaccuracyTask([this] { RefreshAimWaypoint(); }, ERROR_SECONDS) {
    brain.thisBotDifficult = kind;
}

TutorialAimingBehaviour::TutorialAimingBehaviour(BotAI& brain) : BotAimingBehaviour(brain, BotBehaviours::Tutorial) {
    brain.SlaveController().Part<ShootingController>().ShootingStateMachine().SetState(ShootingStates::noShoot);
}

void BotAimingBehaviour::Aiming() {
    if (botAI.SlaveController().IsDead()) return;
    const bool attacksTurret = botAI.TargetTurret() && botAI.IsAllowTurretTargetAttack;
    if (attacksTurret || botAI.IsCurrentTargetVisibleOrClose()) AimAtEnemy();
    else LookAlongPath();

    const float step = botAI.BotSettings().AimingSpeed() * float(Time().delta);
    currentAimingPoint = step < 0 ? goalGunsightPoint : MoveTowards(currentAimingPoint, goalGunsightPoint, step);
}

/// A soldier comes before a turret, which is hit without an error.
void BotAimingBehaviour::AimAtEnemy() {
    const VehicleController* target = botAI.Target();
    if (target) _inaccuracyTask.TryExecute(false);
    else _aimWaypoint = {};
    const glm::vec3 goalIdealGunsightPoint = target ? target->CritAimPoint() : botAI.TargetTurret()->CritAimPoint();
    const bool isMoving = botAI.BotXAxisControl() != 0 || botAI.BotYAxisControl() != 0;
    goalGunsightPoint = goalIdealGunsightPoint + _aimWaypoint * (isMoving ? 1 : STANDING_ERROR_SHARE);
}

void BotAimingBehaviour::LookAlongPath() {
    if (!botAI.NavMeshAgent()) return;
    const auto corners = botAI.NavMeshAgent()->Corners();
    if (corners.size() > 1) goalGunsightPoint = corners[1] + botAI.SlaveController().Body()->Up() * PATH_LOOK_HEIGHT;
}

/// The error grows with the distance, and with how far each of the two has moved since it was last drawn.
void BotAimingBehaviour::RefreshAimWaypoint() {
    const BotSettings& settings = botAI.BotSettings();
    const glm::vec3 target = botAI.Target()->Position(), self = botAI.Owner().WorldPosition();
    const float dispersion = glm::distance(target, _lastTargetPosition) * settings.AimDispersionFromTargetMovement() +
                             glm::distance(self, _lastSelfPosition) * settings.AimDispersionFromSelfMovement() +
                             glm::distance(self, target) * settings.AimDispersionFromDistanceToTarget();
    const auto draw = [&] { return Random::Current().Range(-dispersion, dispersion); };
    _aimWaypoint = {draw(), draw(), draw()};
    _lastSelfPosition = self;
    _lastTargetPosition = target;
}

void BotAimingBehaviour::ResetAimingPoint() { currentAimingPoint = botAI.SlaveController().Body()->WorldPosition(); }

void BotAimingBehaviour::ResetChanceOfTurretAttack() {
    botAI.IsAllowTurretTargetAttack = botAI.BotSettings().TargetTurretChance() > MiscToolsCommon::random.Next(100);
}

bool BotAimingBehaviour::ProccessShotByBurstRule() {
    const BotSettings& settings = botAI.BotSettings();
    return _burstRule.AllowsShot({settings.BurstSize(), settings.BurstSizeDeviation(), settings.BurstPauseSize(),
                                  settings.BurstPauseSizeDeviation()});
}

void BotAimingBehaviour::FastReload() const {
    if (!botAI.Target() || !botAI.IsTargetVisible()) botAI.SlaveController().Part<FirearmsController>().ForceReload();
}

}  // namespace Bots
