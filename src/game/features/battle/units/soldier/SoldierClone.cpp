/*
 * Sends the soldier's pose from his owner and replays it on the other clients. OnWriteStream and
 * OnReadStream must handle the same values in the same order; what is read goes into a buffer by
 * its time of sending. MoveClone takes from it the state of a moment in the past and applies
 * position, controls and aim. After a respawn it also shows the copy, once the routine has set
 * `_isDueToShow`.
 */
#include "game/features/battle/units/soldier/SoldierClone.h"

#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/units/soldier/SoldierMove.h"
#include "game/features/battle/units/soldier/SoldierWeapon.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(SoldierClone);

namespace {
/// The copy's velocity is measured over this many seconds of its stream.
constexpr double VELOCITY_SPAN = .05;
}  // namespace

void SoldierClone::OnWriteStream(realtime::StreamWriter& stream) {
    if (!HasUnit()) return;
    SoldierController& soldier = Soldier();
    // Nothing is written in these cases, which the reader recognises by an empty stream.
    if (!soldier.IsAvailable() || (soldier.IsBot() && !soldier.Status().isBotAiActive)) return;
    stream.SendNext(soldier.Body()->WorldPosition());
    stream.SendNext(soldier.Body()->WorldRotation());
    stream.SendNext(glm::vec2(soldier.XAxisControl(), soldier.YAxisControl()));
    stream.SendNext(soldier.Move().AimingAngles());
    stream.SendNext(soldier.CamSightPoint());
    stream.SendNext(soldier.GunSightPoint());
}

void SoldierClone::OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) {
    if (!HasUnit() || stream.Remaining() == 0) return;
    // Initialisers in braces are evaluated from left to right, so the values are read in the order
    // in which they were sent.
    const SoldierState state{.timestamp = info.sentServerTime,
                             .pos = stream.ReceiveNext<glm::vec3>(),
                             .rot = stream.ReceiveNext<glm::quat>(),
                             .controls = stream.ReceiveNext<glm::vec2>(),
                             .aimingAngles = stream.ReceiveNext<glm::vec2>(),
                             .camSightPoint = stream.ReceiveNext<glm::vec3>(),
                             .gunSightPoint = stream.ReceiveNext<glm::vec3>()};
    // Thrown before the state counts as activity or reaches the buffer.
    if (!state.IsSound()) throw realtime::UnreadableBytes("a soldier's state is not finite, or far off the map");
    Unit().MarkActivity();
    _buffer.Add(state);
}

void SoldierClone::MoveClone() {
    SoldierController& soldier = Soldier();
    // Reset first, so that a copy held by one of the returns below has no velocity left over.
    soldier.SetPosSyncVelocity({});
    if (soldier.IsDead() || !soldier.IsCanMove() || _buffer.IsEmpty()) return;

    const double moment = _client->Time() - soldier.NetworkView()->CopyLag(INTERPOLATION_BACK_TIME);
    const SoldierState state = _buffer.At(moment);
    Owner().SetWorldPosition(state.pos);
    Owner().SetWorldRotation(glm::normalize(state.rot));
    // If the lag is .36 s, time 100 shows the state of 99.64 and compares it with that of 99.59. A
    // step of .2 m between them means 4 m/s.
    soldier.SetPosSyncVelocity((state.pos - _buffer.At(moment - VELOCITY_SPAN).pos) / float(VELOCITY_SPAN));
    _gunSightPointSync = state.gunSightPoint;

    // The copy has its new place by now, so it does not flash up at the old one.
    if (_isDueToShow) ShowClone();
    AfterSetPositionSync(state);
    RotateCloneThings(state);
}

void SoldierClone::AfterSetPositionSync(const SoldierState& state) {
    SoldierController& soldier = Soldier();
    soldier.SetIsMoving(SoldierMove::IsMoving(state.controls));
    // The owner sent the body's world position and the root has taken it over, so an offset left
    // on the body would count twice.
    soldier.Body()->SetPosition({});
    soldier.Body()->SetRotation({1, 0, 0, 0});
    soldier.Animator().SetControls(soldier.IsMoving() ? glm::clamp(state.controls, -1.f, 1.f) : glm::vec2(0));
    if (soldier.IsBot()) soldier.Animator().SetRun(soldier.IsMoving());  // only a player's client calls "Run"
    soldier.UpdateTopSpeeds();
}

void SoldierClone::RotateCloneThings(const SoldierState& state) {
    SoldierController& soldier = Soldier();
    soldier.SetCamSightPoint(state.camSightPoint);
    if (!soldier.IsMoving()) soldier.Animator().StandBodyRot(state.camSightPoint);
    // Angles out of reach are skipped, and the spine keeps its last bend.
    if (SoldierMove::IsWithinSpineReach(state.aimingAngles)) soldier.Move().BendSpine(state.aimingAngles);
    if (soldier.IsAiming()) soldier.Weapon().LookAt(state.camSightPoint);
}

void SoldierClone::AfterRespawnClone() {
    _isDueToShow = false;
    CloneInterpolationRespawnRoutine();
}

Routine SoldierClone::CloneInterpolationRespawnRoutine() {
    // The same lag as in MoveClone: when it is over, the moment shown has passed the respawn.
    co_await Seconds(Soldier().NetworkView()->CopyLag(INTERPOLATION_BACK_TIME));
    _isDueToShow = true;
}

void SoldierClone::ShowClone() {
    _isDueToShow = false;
    Unit().SetIsVisible(true);
    Soldier().PhysicalBody().SetSolid(true);
}
