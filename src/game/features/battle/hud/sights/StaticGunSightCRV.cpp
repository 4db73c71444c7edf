/*
 * Drives the cross-hair's colour, size and visibility from battle events and two timers. A hit
 * starts the shot timer and raises _iDamageTarget, and a kill starts the kill timer. UpdateColor
 * chooses between hidden, hit colour and white, and OnFrame calls it again when a timer runs out.
 * A reload outranks both timers.
 */
#include "game/features/battle/hud/sights/StaticGunSightCRV.h"

#include "engine/graphics/Camera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(StaticGunSightCRV, _sprStaticGunSight, _shotColor, _timeOfShotColor, _timeOfKillColor, _scaleBig,
          _scaleNormal);

namespace {
constexpr float GUNSIGHT_NORMALIZE_SPEED = 5;  // scale a second
constexpr float LEAST_MOVE = .25f;             // rounding errors would have the interface redrawn in every frame
}  // namespace

void StaticGunSightCRV::OnWake() {
    Dispatcher::Subscribe(EventId::TargetAimed, On<&StaticGunSightCRV::OnTargetAimed>(this));
    Dispatcher::Subscribe(EventId::MyTankShots, On<&StaticGunSightCRV::OnMyTankShots>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, On<&StaticGunSightCRV::ShowWhite>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&StaticGunSightCRV::OnTankKilled>(this));
    ShowWhite();
}

void StaticGunSightCRV::OnFrame() {
    if (BattleController::IsBattleFinished()) {
        _currentTimeToShotColor = 0;
        _iDamageTarget = false;
        return Hide();
    }
    // When one timer ends while the other still calls for the hit colour, UpdateColor keeps that
    // colour.
    if (RunsOut(_currentTimeToKillColor)) UpdateColor();
    if (RunsOut(_currentTimeToShotColor)) {
        // The flag must fall before UpdateColor, which would otherwise choose the hit colour again
        // while a target is aimed at.
        _iDamageTarget = false;
        UpdateColor();
    }
    Shrink();
}

void StaticGunSightCRV::TargetTakesHit() {
    _iDamageTarget = true;
    _currentTimeToShotColor = _timeOfShotColor;
}

void StaticGunSightCRV::SetReloading(bool isReloading) {
    _reloading = isReloading;
    if (isReloading) Hide();
    else ShowWhite();
}

void StaticGunSightCRV::MoveStaticGunsight(const glm::vec3& point) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    // Taking off a half moves the origin to the middle: 0.75 across an interface 1000 wide gives
    // 250.
    const glm::vec2 place = (glm::vec2(camera->WorldToViewport(point)) - .5f) * _interface->Size();
    if (glm::distance(place, glm::vec2(Owner().WorldPosition())) > LEAST_MOVE) Owner().SetWorldPosition({place, 0});
}

void StaticGunSightCRV::OnTargetAimed(const AimEvent& aim) {
    if (aim.playerId != BattleController::MyPlayerId()) return;
    _aimed = aim.isAimed;
    UpdateColor();
}

void StaticGunSightCRV::OnMyTankShots() {
    UpdateColor();
    // The kick is set at once and Shrink takes it back: with the defaults, from 2.5 to 1 at 5 a
    // second, in 0.3 seconds.
    _sprStaticGunSight->Owner().SetScale({_scaleBig, _scaleBig, 1});
}

void StaticGunSightCRV::OnTankKilled(const KillEvent& kill) {
    if (kill.killerId != BattleController::MyPlayerId()) return;
    _currentTimeToKillColor = _timeOfKillColor;
    UpdateColor();
}

/// Counts a running timer down; true in the frame in which it ends. A reload ends it early.
bool StaticGunSightCRV::RunsOut(float& secondsLeft) const {
    if (secondsLeft <= 0) return false;
    // The clamp makes the exact comparison below work: 0.01 left in a frame of 0.016 becomes 0,
    // not -0.006. The next call returns false at the top, so the end is reported once.
    secondsLeft = _reloading ? 0 : std::max(secondsLeft - float(Time().delta), 0.f);
    return secondsLeft == 0;
}

void StaticGunSightCRV::UpdateColor() {
    if (_reloading) Hide();
    else if (_currentTimeToKillColor > 0 || (_aimed && _iDamageTarget)) Show(_shotColor);
    else ShowWhite();
}

void StaticGunSightCRV::Show(const ui::Color& color) {
    if (_sprStaticGunSight->Color() != color) _sprStaticGunSight->SetColor(color);
    // Without a BattleController the sight may show; testing Instance first keeps IsBattleFinished
    // from being asked then.
    _sprStaticGunSight->Owner().SetActive(!BattleController::Instance || !BattleController::IsBattleFinished());
}

void StaticGunSightCRV::Shrink() {
    SceneObject& sight = _sprStaticGunSight->Owner();
    if (sight.Scale().x <= _scaleNormal) return;
    const float scale = MoveTowards(sight.Scale().x, _scaleNormal, GUNSIGHT_NORMALIZE_SPEED * float(Time().delta));
    sight.SetScale({scale, scale, 1});
}
