/*
 * Steers the point at which a bot aims. Each frame `Aiming` picks a goal point, on an enemy or
 * along the path, and moves the current point towards it at a limited speed. For a soldier the
 * goal carries a random error, which a periodic task redraws from the movement and distance of
 * both sides. The burst, reload and turret decisions stand apart from this and read the same
 * settings and perception.
 */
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
    : _botAi(brain),
      _perception(brain.Perception()),
      _goalGunsightPoint(brain.Owner().Forward() * FIRST_AIM_DISTANCE),
      _inaccuracyTask([this] { RefreshAimWaypoint(); }, ERROR_SECONDS) {
    // The kind is stored in the brain; nothing in this class branches on it.
    brain.thisBotDifficult = kind;
}

TutorialAimingBehaviour::TutorialAimingBehaviour(BotAI& brain) : BotAimingBehaviour(brain, BotBehaviours::Tutorial) {
    brain.SlaveController().Part<ShootingController>().ShootingStateMachine().SetState(ShootingStates::noShoot);
}

void BotAimingBehaviour::Aiming() {
    if (_botAi.SlaveController().IsDead()) return;
    const bool attacksTurret = _perception.TargetTurret() && _botAi.IsAllowTurretTargetAttack;
    // A permitted turret opens this branch even when the soldier is out of sight, but `AimAtEnemy`
    // still prefers a soldier if there is a target.
    if (attacksTurret || _perception.IsCurrentTargetVisibleOrClose()) AimAtEnemy();
    else LookAlongPath();

    const float step = _botAi.BotSettings().AimingSpeed() * float(Time().delta);
    // A negative aiming speed makes the point jump to its goal at once. Otherwise a speed of 20
    // and a frame of 0.02 s move it by at most 0.4.
    _currentAimingPoint = step < 0 ? _goalGunsightPoint : MoveTowards(_currentAimingPoint, _goalGunsightPoint, step);
}

/// A soldier comes before a turret, which is hit without an error.
void BotAimingBehaviour::AimAtEnemy() {
    const VehicleController* target = _perception.Target();
    // `RefreshAimWaypoint` reads the target without a test, so the task may run only while there
    // is one.
    if (target) _inaccuracyTask.TryExecute(false);
    else _aimWaypoint = {};
    const glm::vec3 goalIdealGunsightPoint =
        target ? target->CritAimPoint() : _perception.TargetTurret()->CritAimPoint();
    const bool isMoving = _botAi.BotXAxisControl() != 0 || _botAi.BotYAxisControl() != 0;
    // A standing bot aims twice as well: an offset of 1.2 shrinks to 0.6.
    _goalGunsightPoint = goalIdealGunsightPoint + _aimWaypoint * (isMoving ? 1 : STANDING_ERROR_SHARE);
}

void BotAimingBehaviour::LookAlongPath() {
    if (!_botAi.NavMeshAgent()) return;
    const auto corners = _botAi.NavMeshAgent()->Corners();
    // He looks at the second corner of the path, raised above the ground. With fewer than two
    // corners the previous goal point stays.
    if (corners.size() > 1) _goalGunsightPoint = corners[1] + _botAi.SlaveController().Body()->Up() * PATH_LOOK_HEIGHT;
}

/// The error grows with the distance, and with how far each of the two has moved since it was last drawn.
void BotAimingBehaviour::RefreshAimWaypoint() {
    const BotSettings& settings = _botAi.BotSettings();
    const glm::vec3 target = _perception.Target()->Position(), self = _botAi.Owner().WorldPosition();
    // Example: the target moved 2 m, the bot 1 m, and they are 20 m apart. With factors of 0.1,
    // 0.2 and 0.01 the sum is 0.2 + 0.2 + 0.2 = 0.6, so each axis is drawn between -0.6 and 0.6.
    const float dispersion = glm::distance(target, _lastTargetPosition) * settings.AimDispersionFromTargetMovement() +
                             glm::distance(self, _lastSelfPosition) * settings.AimDispersionFromSelfMovement() +
                             glm::distance(self, target) * settings.AimDispersionFromDistanceToTarget();
    const auto draw = [&] { return Random::Current().Range(-dispersion, dispersion); };
    _aimWaypoint = {draw(), draw(), draw()};
    // Stored after the sum, which needs the positions of the previous draw.
    _lastSelfPosition = self;
    _lastTargetPosition = target;
}

// Moves just the current point. The goal point stays, so the next `Aiming` sweeps from the bot's
// body towards it.
void BotAimingBehaviour::ResetAimingPoint() { _currentAimingPoint = _botAi.SlaveController().Body()->WorldPosition(); }

void BotAimingBehaviour::ResetChanceOfTurretAttack() {
    // A chance of 30 allows turrets for draws below 30, and a chance of 0 allows none.
    _botAi.IsAllowTurretTargetAttack = _botAi.BotSettings().TargetTurretChance() > MiscToolsCommon::random.Next(100);
}

bool BotAimingBehaviour::ProccessShotByBurstRule() {
    const BotSettings& settings = _botAi.BotSettings();
    return _burstRule.AllowsShot({settings.BurstSize(), settings.BurstSizeDeviation(), settings.BurstPauseSize(),
                                  settings.BurstPauseSizeDeviation()});
}

void BotAimingBehaviour::FastReload() const {
    if (!_perception.Target() || !_perception.IsTargetVisible())
        _botAi.SlaveController().Part<FirearmsController>().ForceReload();
}

}  // namespace Bots
