/*
 * Runs a unit's turret: its reloading weapons, its shots, its turning, and the events and sound
 * that go with the turning. OnUnitCreated has to come first, since it fills the weapon map that
 * the firing and reloading methods look into. From then on OnFrame advances the reloading of any
 * available unit, but reads input and turns the turret for the player's own only. The centring
 * flag is shared: a button sets it, and steering or reaching the centre clears it.
 */
#include "game/features/battle/weapons/turrets/TurretController.h"

#include "engine/animation/Animation.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/sound/AudioSource.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/FireButtonBase.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/shells/Shell.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/turrets/TurretAutoAim.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/input/Input.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using Novaru::Core::Analysis::Log;
using Novaru::LiteralKeys::Tag;

COMPONENT(TurretController, _turret, _shotPoint, _shootAnimation, _turretRotationSound, _turretRotationSpeedQualifier);
COMPONENT(WeaponController);

namespace {
constexpr float TOLERANCE = 1e-6f;
constexpr float SHOT_DISTANCE = 500, BACK_RAY_GAP = .1f;
constexpr float ZOOMED_SPEED = .5f, SLOWEST_ZOOMED_SPEED = .2f;
constexpr float ROTATION_VOLUME = .55f, ROTATION_SOUND_DISTANCE = 25;

glm::vec3 ViewDirection() { return Ref<Camera>(Camera::Main())->Owner().Forward(); }
}  // namespace

void TurretController::OnUnitCreated() {
    WeaponsInit();
    // Must follow WeaponsInit, because it hands the data to the weapons already in the map and
    // would find none before.
    FillReloadingData(Unit().Data());
    SetMaxAngleCos(std::cos(glm::radians(VehicleController::MAX_SHOOT_ANGLE)));
    SetTurretAudio();
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, On<&TurretController::ApplySoundVolume>(this));
}

void TurretController::OnFrame() {
    if (!HasUnit() || !Unit().IsAvailable()) return;
    FullRealoadingUpdate();
    if (!Unit().IsMain()) return;
    // One press is enough, as the flag lasts over the frames until the turret is centred or
    // steered. A double tap centres only if the profile does not use it for firing.
    if (Novaru::Input::GetButtonDown("Center Turret") ||
        (Novaru::Input::GetButtonDown("Double Tap") && !_profileInfo->isFireOnDoubleTap))
        _turretCentering = true;
    TurretRotation();
}

void TurretController::OnRespawned(bool) {
    InstantReload();
    ResetAimingState();
}

void TurretController::OnExploded() {
    if (Unit().IsMine() && Unit().IsAvailable()) FullInstantReload();
}

// ---- firing

void TurretController::FireStart() { Log::Error(this, " Что то не так с интерфейсами, если тут выводится это"); }

SceneObject* TurretController::CannonEnd() const { return Unit().CannonEnd(); }

bool TurretController::BaseFire() {
    // Marked before the test, so an attempt with an unready weapon counts as activity too.
    Unit().MarkActivity();
    if (!IsReady()) return false;
    WeaponOf(DEFAULT_SHELL_TYPE).RegisterShot();
    PlayShootAnimation();
    return true;
}

void TurretController::BaseSecondaryFire(ShellType shellType) {
    Unit().MarkActivity();
    // Readiness is not tested here, unlike in BaseFire, so a caller has to ask the weapon of this
    // type beforehand. The button that shows a reload is that of the default shell type, and only
    // for the player's own unit.
    WeaponOf(shellType).RegisterShot();
    const engine::Ref<FireButtonBase> button = BattleGUI::FireButtons()[ShellType(StaticContainer::DefaultShellType())];
    if (button && Unit().IsMine()) button->SimulateReloading();
    PlayShootAnimation();
}

void TurretController::SecondaryFire(ShellType, int) { throw std::logic_error("SecondaryFire is not implemented"); }

void TurretController::SetAnimation(Animation* animation) { _shootAnimation = animation; }

void TurretController::PlayShootAnimation() const {
    if (_shootAnimation) _shootAnimation->Play();
}

/// A hit on a unit is sent in that unit's space, so that every client shows it on its copy.
void TurretController::FireWithoutShell() {
    Physics& physics = Physics::Current();
    const glm::vec3 direction = ViewDirection();
    const auto hit = physics.Raycast(_shotPoint->WorldPosition(), direction, SHOT_DISTANCE, Unit().HitMask());
    // A miss is sent as well, with a zero point, victim 0 and no damage.
    glm::vec3 point = hit ? hit->point : glm::vec3(0);
    int victimId = 0, damage = 0;

    // The ray back must meet the shooter: his shot point may not reach through a wall into the open.
    auto* victim = hit ? hit->collider->Owner().GetAbove<VehicleController>() : nullptr;
    // The gap keeps the start of the ray back off the surface that was struck. With a hit 40 away,
    // the ray starts 39.9 from the shot point and runs 40, so it ends .1 behind that point. If it
    // meets nothing, the victim stays 0 and the point stays in world space.
    if (victim &&
        physics.Raycast(point - direction * BACK_RAY_GAP, -direction, hit->distance, BattleLayers::HitMask())) {
        point = victim->Owner().ToLocal(point);
        victimId = victim->PlayerId();
        damage = victim->CalcDamage(Unit().Attack(), Tag::CompareTag(hit->collider->Owner(), Tag::Key::CritZone));
    }
    Unit().NetworkView()->Call("Shoot", realtime::CallTarget::All, {Unit().PlayerId(), victimId, point, damage});
}

Shell* TurretController::GetShell(const SceneObject& shotPoint, const glm::quat& rotation, const SceneObject* cannonEnd,
                                  float speed) const {
    if (!Unit().ShotPrefabPath().empty())
        VFX::PlayEffect(Unit().ShotPrefabPath(), (cannonEnd ? cannonEnd : &shotPoint)->WorldPosition(),
                        LookRotation(ViewDirection()));
    const Ref<Shell> shell = Pool::PoolManager::GetObject<Shell>(Unit().ShellPrefabPath());
    if (!shell) return nullptr;
    shell->SetOrientation(shotPoint.WorldPosition(), rotation);
    if (speed > 0) shell->OwnerSpeed = speed;
    return shell.Get();
}

SceneObject& TurretController::GetNextShootPoint(const std::vector<Ref<SceneObject>>& points, std::size_t& index) {
    SceneObject& point = *points.at(index);
    // With three points the index goes 0, 1, 2, 0. An empty list never gets as far as this
    // division, since at() throws first.
    index = (index + 1) % points.size();
    return point;
}

glm::quat TurretController::AdditionShellRotation(const SceneObject& shotPoint) const {
    if (!Unit().Target()) return shotPoint.WorldRotation();
    return LookRotation(Unit().Target()->Position() - shotPoint.WorldPosition(), shotPoint.Up());
}

// ---- the magazines

void TurretController::WeaponsInit() {
    // An entry that exists is left as it is, so a second call does not reset a weapon. WeaponOf
    // throws for a type that was not added.
    for (const ShellType type : {ShellType::Usual, ShellType::Missile_SACLOS, ShellType::IRCM})
        _weapons.try_emplace(type, Unit(), type);
}

void TurretController::FillReloadingData(const TankData& data) {
    for (Weapon& weapon : std::views::values(_weapons)) weapon.FillReloadingData(data);
}

void TurretController::FullInstantReload() {
    for (Weapon& weapon : std::views::values(_weapons)) weapon.InstantReload();
}

void TurretController::FullRealoadingUpdate() {
    for (Weapon& weapon : std::views::values(_weapons)) weapon.UpdateWeapon();
}

// ---- turning

void TurretController::TurretRotation() {
    if (!_turret) return;
    // The signed short way back to zero: a yaw of 350 gives 10, and a yaw of 10 gives -10.
    const float yaw = _turret->Angles().y, angleToCenter = DeltaAngle(yaw, 0);
    // Compares with the yaw of the call before, so a turn made further down is announced on the
    // next frame.
    AnnounceRotation(yaw);
    float input = TakeRotationInput(angleToCenter);
    if (input == 0 || !Unit().IsMain()) return;
    if (BattleSettings::Instance)
        input = HelpTools::ApplySensitivity(input, BattleSettings::TurretRotationSensitivity());

    const float step = Unit().Speed() * TurretRotationSpeedQualifier() * float(Time().delta);
    // Sensitivity can't push the turret past its top speed: an input of 1.5 still turns it by one
    // step.
    const float angle = Clamp(step * input, -step, step);
    // A centring turn that would overshoot is cut short. With 1.5 degrees left, a step of 2 and an
    // input of 1, the angle of 2 is too much, so the turret is set straight to zero.
    if (_turretCentering && std::abs(angle) > std::abs(angleToCenter)) _turret->SetAngles({});
    else _turret->SetRotation(_turret->Rotation() * AngleAxis(angle, {0, 1, 0}));
}

void TurretController::AnnounceRotation(float yaw) {
    // The exchange stores the new yaw and returns the old one. The next line does the same with
    // the idle flag, so an event goes out only when turning begins or ends, not on each frame.
    const bool isIdle = std::abs(yaw - std::exchange(_lastTurretLocalRotationY, yaw)) < TOLERANCE;
    if (std::exchange(_isTurretIdleFrameBefore, isIdle) == isIdle) return;
    const EventInfo_I me(Unit().PlayerId());
    if (isIdle) Dispatcher::Send(EventId::StopTurretRotation, me);
    else Dispatcher::Send(EventId::StartTurretRotation, me);
}

/// The player's axis ends the centring, and so does reaching the centre.
float TurretController::TakeRotationInput(float angleToCenter) {
    const float axis = TurretAxisControl();
    const bool isSteered = std::abs(axis) >= TOLERANCE;
    if (isSteered || std::abs(angleToCenter) < TOLERANCE) _turretCentering = false;
    if (isSteered) return axis;
    // Beyond one degree the turret returns at full input; within the last degree the input shrinks
    // with the angle, so it slows down towards the centre.
    return _turretCentering ? Clamp(angleToCenter, -1, 1) : 0;
}

void TurretController::ResetLocalRotation() {
    if (_turret) _turret->SetAngles({});
    // Cleared along with the angles, or the jump to zero would be taken for turning on the next
    // frame.
    _lastTurretLocalRotationY = 0;
}

float TurretController::TurretAxisControl() const { return Unit().TurretAxisControl(); }

float TurretController::TurretRotationSpeedQualifier() const {
    const bool isZoomed = BattleCamera::Instance && BattleCamera::Instance->IsZoomed();
    return isZoomed ? TurretRotationZoomSpeedQualifier() : _turretRotationSpeedQualifier;
}

/// The farther the target, the finer the aim.
float TurretController::TurretRotationZoomSpeedQualifier() const {
    if (!Unit().Target()) return _turretRotationSpeedQualifier * ZOOMED_SPEED;
    const glm::vec3 way = Unit().Target()->Position() - Unit().Position();
    // Reached only while zoomed, which means that the camera instance exists. The share falls with
    // the square of the distance: if the camera's value is 10000, a target 200 away gives .25, one
    // 300 away gives .11, which is raised to .2, and one within 100 keeps full speed.
    const float share = BattleCamera::Instance->turretIndicationZoomSqrDist / glm::dot(way, way);
    return _turretRotationSpeedQualifier * Clamp(share, SLOWEST_ZOOMED_SPEED, 1);
}

void TurretController::SetFullAutoAiming() {
    if (auto* aim = Unit().FindPart<TurretAutoAim>()) aim->SetFullAutoAiming();
}

void TurretController::ResetAimingState() {
    if (auto* aim = Unit().FindPart<TurretAutoAim>()) aim->ResetAimingState();
}

// ---- the sound of turning

void TurretController::SetTurretAudio() {
    using Game = GameIdentity::Game;
    // The last test keeps a repeated call from adding a second source.
    if (!Unit().IsMain() || !_turretRotationSound || _turretAudio) return;
    // In these two games no source is made, so _turretAudio stays null and the audio methods below
    // do nothing.
    if (GameIdentity::IsGame(Game::Marrowgate) || GameIdentity::IsGame(Game::Vantorra)) return;
    _turretAudio = &Owner().Add<AudioSource>();
    _turretAudio->SetClip(_turretRotationSound);
    _turretAudio->loop = true;
    _turretAudio->rolloffMode = AudioRolloff::Linear;
    _turretAudio->maxDistance = ROTATION_SOUND_DISTANCE;
    ApplySoundVolume();
}

void TurretController::StopTurretAudio() {
    // Called at each change of availability, so it has to check that the unit has really become
    // unavailable.
    if (_turretAudio && !Unit().IsAvailable()) _turretAudio->Stop();
}

void TurretController::SetAudioVolume(float volume) {
    if (_turretAudio) _turretAudio->volume = volume;
}

// Run at setup and again when the battle settings are submitted; a sound setting of .5 gives a
// volume of .275.
void TurretController::ApplySoundVolume() { SetAudioVolume(SettingsValues::SoundVolume() * ROTATION_VOLUME); }
