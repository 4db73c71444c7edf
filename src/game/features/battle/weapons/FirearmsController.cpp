/*
 * Runs a soldier's fire on each client: the pace of a burst, the cartridges left and the reload.
 * FireStart and FireStop only mark the burst; OnLateFrame then calls Fire, which has SoldierShots
 * aim and shoot, and RegisterShot counts the cartridge. At zero the owner makes a remote call that
 * reaches Reload on all clients by way of SoldierShots, and the Reloading routine empties the
 * magazine, shows progress and refills it. While _reloading is set, OnLateFrame fires nothing, so
 * a path that stops the routine for good must also clear it.
 */
#include "game/features/battle/weapons/FirearmsController.h"

#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/hud/bars/ReloadIndicator.h"
#include "game/features/battle/hud/bars/SelfTankProgressBars.h"
#include "game/features/battle/hud/sights/StaticGunSightCRV.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/weapons/SoldierShots.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/soldier/WeaponKit.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(FirearmsController);

namespace {
/// Frames that add up to the time between shots must not fall short of it by rounding.
constexpr double ROUNDING = 1e-6;
}  // namespace

void FirearmsController::OnUnitCreated() {
    _shots = &Unit().Part<SoldierShots>();
    FillReloadingData(Unit().Data());
}

void FirearmsController::OnExploded() {
    if (Unit().IsMine() && Unit().IsAvailable()) FullInstantReload();
}

// ---- firing

void FirearmsController::OnLateFrame() {
    if (!HasUnit()) return;
    ShowSight();
    if (!IsWeaponReady()) return;
    SoldierController& soldier = Soldier();
    // The flag is spent even if Fire refuses, so a short burst gives one attempt, not a shot saved
    // up for later.
    if (std::exchange(_isFirstShotDue, false) || soldier.IsFiringBurst()) {
        if (!_reloading) Fire();
        return;
    }
    _timeAfterShoot += Time().delta;
    if (_timeAfterShoot >= PAUSE_BEFORE_STOP_FIRE) soldier.Animator().SetFire(false);
}

bool FirearmsController::IsWeaponReady() const {
    const WeaponKit* kit = Unit().WeaponKit();
    return kit && kit->IsWeaponParametersSet();
}

bool FirearmsController::IsReady() const {
    // At 600 shots a minute GetReloadingTime is 60 / 600 = .1 s. A copy's _reloading does not
    // count here; OnLateFrame holds its fire instead.
    return GetReloadingTime() <= Time().scaled - _lastShotTime + ROUNDING && !(Unit().IsMine() && _reloading);
}

void FirearmsController::FireStart() {
    SoldierController& soldier = Soldier();
    if (soldier.IsFiringBurst()) return;
    soldier.BeginBurst();
    // If the weapon is not set up yet, the click is dropped instead of being kept for later.
    _isFirstShotDue = IsWeaponReady();
    _timeAfterShoot = 0;
    soldier.Animator().SetFire(true);
    soldier.Animator().SetFireBurstEffect(true);
}

void FirearmsController::FireStop() {
    if (!Soldier().IsFiringBurst()) return;
    Soldier().EndBurst();
    Soldier().Animator().SetFireBurstEffect(false);
}

bool FirearmsController::MayFire() const { return _shotCounter > 0 && IsReady() && _shots->MayShoot(); }

bool FirearmsController::Fire() {
    if (!MayFire()) return false;
    if (_rules.proccessShotByBurstRule && !_rules.proccessShotByBurstRule()) {
        // Without this the rule would be asked again on the very next frame of the burst.
        _lastShotTime = Time().scaled;
        return false;
    }
    Unit().MarkActivity();
    const std::optional<Shot> shot = _shots->Aim();
    // A refused shot costs no cartridge and no time, so the next frame of the burst tries again.
    if (!shot) return false;

    _shots->Shoot(*shot);
    if (Unit().IsMain()) Dispatcher::Send(EventId::MyTankShots, EventInfo_I());
    RegisterShot();
    return shot->hasHit;
}

void FirearmsController::RegisterShot() {
    if (_reloading) return;
    registerShotEvent.Raise();
    // A shot that was due within this frame counts from that moment, so that a burst keeps its rate at any frame rate.
    const double now = Time().scaled, due = _lastShotTime + GetReloadingTime();
    // With .1 s between shots, the last at 10.00 and a frame of .03 s that ends at 10.11, due is
    // 10.10 and lies after 10.08. It is kept, and the next shot is due at 10.20, not 10.21. After
    // a longer pause due is too old, and now counts.
    _lastShotTime = due > now - Time().delta ? due : now;
    --_shotCounter;
    _reloadingProgress = Progress();
    if (_progressBar) _progressBar->UpdateBar(_reloadingProgress, _shotCounter);

    // The owner's request reaches himself as well; the other clients send none and wait at zero
    // for it.
    if (_shotCounter < 1) RequestReload();
    else if (_rules.botFastReload && _shotCounter <= _rules.shotsRemainForFastReload &&
             Random::Current().Value() <= _rules.chanceOfFastReload)
        _rules.botFastReload();
}

// ---- the magazine

void FirearmsController::FillReloadingData(const TankData& data) {
    _shotCounter = _correctOwnerMagazine = std::max(data.magazine, 0);
}

float FirearmsController::Progress() const {
    return _correctOwnerMagazine > 0 ? float(_shotCounter) / float(_correctOwnerMagazine) : 0;
}

void FirearmsController::SetProgressBar(SelfTankProgressBars* bar) { _progressBar = bar; }

void FirearmsController::ForceReload() {
    if (!_reloading && _shotCounter != _correctOwnerMagazine) RequestReload();
}

void FirearmsController::RequestReload() const {
    VehicleController& unit = Unit();
    if (unit.IsMine() && !unit.IsThrowing())
        unit.NetworkView()->Call("Reload", realtime::CallTarget::All, {unit.PlayerId(), unit.ReloadTime()});
}

void FirearmsController::Reload(float seconds) {
    // Set at once, since the routine waits for a physics step before BeginReload, and OnLateFrame
    // must not fire in between.
    SetReloading(true);
    if (Unit().IsMain() && BattleCamera::Instance) BattleCamera::Instance->ReloadZoomOut();
    _reloadingRoutine.Stop();
    _reloadingRoutine = Reloading(seconds < 0 ? Unit().ReloadTime() : seconds);
}

Routine FirearmsController::Reloading(float seconds) {
    co_await PhysicsStep();
    BeginReload(seconds);
    const double startTime = Time().scaled;
    co_await NextFrame();
    // With 2 seconds to go, .5 s shows a progress of .25. A time of 0 skips the loop and refills
    // one frame after BeginReload.
    for (double timeInReload = 0; timeInReload < seconds;) {
        timeInReload = Time().scaled - startTime;
        ShowProgress(Clamp01(float(timeInReload / seconds)));
        co_await NextFrame();
    }
    EndReload(!Unit().IsThrowing());
}

void FirearmsController::BeginReload(float seconds) {
    SoldierController& soldier = Soldier();
    soldier.BeginReload();
    soldier.Animator().SetFire(false);
    soldier.Animator().SetReload(true);
    // Emptied before ShowProgress, which passes the count to the bar. EndReload refills before its
    // own call for the same reason.
    _shotCounter = 0;
    if (_progressBar) _progressBar->reloadIndicator->SetReloadTime(seconds);
    ShowProgress(0);
    if (WeaponKit* kit = soldier.WeaponKit()) kit->PlayReloadSound(true);
}

void FirearmsController::EndReload(bool isAiming) {
    SoldierController& soldier = Soldier();
    _shotCounter = _correctOwnerMagazine;
    ShowProgress(1);
    soldier.Animator().SetReload(false);
    // A trigger that was held all through the reload fires on, so he needs his firing pose back.
    if (soldier.IsFiringBurst()) soldier.Animator().SetFire(true);
    if (isAiming && !soldier.Animator().IsDead()) soldier.SetIsAiming(true);
    soldier.EndReload();
    SetReloading(false);
}

void FirearmsController::CancelReload(int playerId) {
    if (playerId != Unit().PlayerId()) return;
    _reloadingRoutine.Stop();
    // One that has not begun yet must be started again too, or an empty magazine would stay empty.
    if (_reloading) Unit().BeginReload();
    ShowProgress(0);
    Soldier().Animator().SetReload(false);
    SetReloading(false);
}

void FirearmsController::InstantReload() {
    // A routine left running could empty the magazine again or end the reload a second time.
    _reloadingRoutine.Stop();
    EndReload(true);
}

void FirearmsController::SetReloading(bool isReloading) {
    _reloading = isReloading;
    // The sight is only hidden here; ShowSight brings it back, since his permission to fire may
    // come later than the reload's end.
    if (!isReloading || !Unit().IsMain()) return;
    StaticGunSightCRV::Instance->SetReloading(true);
    _isSightHidden = true;
}

/// After a reload the sight comes back once he may fire, so that a click on it is a shot.
void FirearmsController::ShowSight() {
    if (!_isSightHidden || _reloading || !Soldier().FirePermission()) return;
    StaticGunSightCRV::Instance->SetReloading(false);
    _isSightHidden = false;
}

void FirearmsController::ShowProgress(float progress) {
    _reloadingProgress = progress;
    if (!_progressBar) return;
    _progressBar->UpdateBar(progress, _shotCounter);
    _progressBar->reloadIndicator->SetPercentage(progress);
}
