/*
 * Connects a soldier to the brain on the same object: the brain's axis values stand in for the
 * controls, and a frame of an owned bot moves and aims him. FillAI hands the soldier to the brain
 * from two places. A client that does not own the bot calls it when the object is instantiated,
 * the owner at a respawn. Both need the reference that OnWake fetches.
 */
#include "game/features/battle/bots/SoldierBotController.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierMove.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"

COMPONENT(SoldierBotController);

namespace {
constexpr float RUN_SPEED_FACTOR = 1.2f;
}

void SoldierBotController::OnWake() {
    SoldierController::OnWake();
    _soldierBotAI = &Part<Bots::BotAI>();
}

/// The owner's brain starts only at the first respawn, which takes the bot from his parking place to the map.
void SoldierBotController::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    SoldierController::OnNetworkInstantiate(info);
    if (!HasJoined() || !IsBot()) return;
    SetShootingMode();
    if (!IsMine()) FillAI();
}

void SoldierBotController::SetShootingMode() {
    Part<ShootingController>().ShootingStateMachine().SetState(ShootingStates::automatic);
}

void SoldierBotController::FillAI() { _soldierBotAI->OnBotInstantiated(*this); }

void SoldierBotController::Respawn(glm::vec3 position, glm::quat rotation, bool restoreLife, bool isFirstTime,
                                   int playerId) {
    SoldierController::Respawn(position, rotation, restoreLife, isFirstTime, playerId);
    // BotAI::Initialize sets the flag, so later respawns do not build the brain again. A brain
    // that refused its creation data leaves the flag unset and is tried once more at the next
    // respawn.
    if (HasJoined() && IsMine() && !Status().isBotAiActive) FillAI();
}

void SoldierBotController::SetIsAvailable(bool isAvailable) {
    SoldierController::SetIsAvailable(isAvailable);
    if (IsBot() && !isAvailable) SetArmor(0);
}

void SoldierBotController::CollideInform(int playerId) {
    if (IsMine() && playerId == PlayerId()) _soldierBotAI->ProcessCollision();
}

void SoldierBotController::OnFrame() {
    // On the other clients the base class runs the frame; moving and aiming from here is left to
    // the owner.
    if (!IsMine()) return SoldierController::OnFrame();
    if (!Status().isBotAiActive || !IsAvailable()) return;
    Move().MovePlayer();
    Aiming().BotGunsight();
}

float SoldierBotController::XAxisControl() const { return _soldierBotAI->BotXAxisControl(); }

float SoldierBotController::YAxisControl() const { return _soldierBotAI->BotYAxisControl(); }

float SoldierBotController::TurretAxisControl() const { return _soldierBotAI->BotTurretAxisControl(); }

void SoldierBotController::SetRunFactor(float speed) {
    // A speed of 5 is passed on as 5 * 1.2 / SoldierAnimator::RUN_SPEED_FACTOR.
    SoldierController::SetRunFactor(speed * RUN_SPEED_FACTOR / SoldierAnimator::RUN_SPEED_FACTOR);
}
