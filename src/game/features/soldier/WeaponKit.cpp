/*
 * Binds a weapon's model to a soldier in battle, moves it between his holders, and plays its
 * sounds and tracer. GetWeaponParams comes first: it records the soldier, the renderers, both
 * holders and the default place that Aiming and ResetLocalPosition return to. Sounds and tracer
 * are skipped when a part they need is not set on the model.
 */
#include "game/features/soldier/WeaponKit.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/particles/Tracer.h"
#include "game/features/soldier/IKController.h"
#include "game/features/soldier/IWeaponBearer.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/AudioSourceExtensions.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "game/state/project/sound/SoundSetItem.h"

using namespace engine;

COMPONENT(WeaponKit, _weaponType, _positionBias, _positionWeaponsShop, _weaponOffset, _leftHandTarget, _rightHandTarget,
          _lookTarget, _cannonEnd, _horn, _shutter, _hornObject, _inshop, _reloadProperties, _reloadSource, _shotSource,
          _reloadOnSound, _reloadOffSound, _shotSoundsSet, _pitchDelta, _shotPrefabPath, _tracer);

namespace {
constexpr int GLIDE_FRAMES = 20;

// A battle's own volume control, while there is one, takes precedence over the general setting.
float BattleSoundVolume() {
    return IVolumeControls::InBattle ? IVolumeControls::InBattle->SoundVolume() : SettingsValues::SoundVolume();
}
}  // namespace

void WeaponKit::OnWake() {
    const auto* ikController = _soldier ? _soldier->BearerObject().GetBelow<IKController>() : nullptr;
    if (ikController && ikController->SettingsItem())
        _defaultPosition += ikController->SettingsItem()->LeftPositionDelta;
}

void WeaponKit::GetWeaponParams(IWeaponBearer& soldier) {
    const SceneObject& bearer = soldier.BearerObject();
    LogInfo("[WeaponKit] GetWeaponParams {}, soldier={}", Name(), bearer.Name());
    _soldier = &soldier;
    LogWarning("НАШЁЛ Soldier assigned in GetWeaponParams: {}", bearer.Name());

    // Inactive parts are collected too, so that SetIsVisible also reaches those that are switched
    // on later.
    const auto renderers = Owner().GetAllBelow<MeshRenderer>(Inactive::Too);
    _weaponRenderers.assign(renderers.begin(), renderers.end());
    // The parent at this moment becomes the aiming holder, so the weapon must already stand under
    // it when this is called.
    _gunLocation = Owner().Parent();
    _rightHand = soldier.WeaponHolderInHand();
    soldier.GetWeaponParams(*this, LeftHandTarget(), RightHandTarget(), LookTarget(), CannonEnd());

    Owner().SetLayer(bearer.Layer());
    for (SceneObject* child : Owner().Children()) child->SetLayer(bearer.Layer());
    if (_shotSource && _shotSoundsSet) AudioSourceExtensions::CopyProperties(*_shotSource, *_shotSoundsSet);
    if (_reloadSource && _reloadProperties) AudioSourceExtensions::CopyProperties(*_reloadSource, *_reloadProperties);

    // Recorded before Aiming, which ends by putting the weapon back at these values.
    _defaultPosition = Owner().Position();
    _defaultRotation = Owner().Angles();
    Aiming(true);
    _isWeaponParametersSet = _isInitialized = true;
}

void WeaponKit::ResetLocalPosition() {
    Owner().SetAngles(_defaultRotation);
    Owner().SetPosition(_defaultPosition);
}

void WeaponKit::Aiming(bool isAiming) {
    const Ref<SceneObject>& holder = isAiming ? _gunLocation : _rightHand;
    // If the holder is missing the weapon keeps its parent, but its local place is still reset.
    if (holder && holder.Get() != Owner().Parent()) Owner().SetParent(*holder, Keep::Local);
    ResetLocalPosition();
}

void WeaponKit::LerpToGunLocation(SceneObject& holder) {
    if (_moveWeaponStream.IsRunning()) return;
    Owner().SetParent(holder);
    _moveWeaponStream = HoldAtOrigin();
}

Routine WeaponKit::HoldAtOrigin() {
    for (int frame = 0; frame < GLIDE_FRAMES; ++frame) {
        // The wait comes first, so the weapon reaches the origin one frame after the change of
        // parent. Its angles are left alone.
        co_await NextFrame();
        Owner().SetPosition(glm::vec3(0));
    }
}

bool WeaponKit::IsVisible() const {
    // The first renderer speaks for the rest, as SetIsVisible switches them together.
    return !_weaponRenderers.empty() && _weaponRenderers.front() && _weaponRenderers.front()->IsEnabled();
}

void WeaponKit::SetIsVisible(bool isVisible) {
    if (_weaponRenderers.empty()) return;
    // Hiding moves the weapon to its holder's origin just as showing does.
    Owner().SetPosition(glm::vec3(0));
    for (const Ref<MeshRenderer>& renderer : _weaponRenderers)
        if (renderer) renderer->SetEnabled(isVisible);
}

void WeaponKit::PlayShotSound() {
    const float volume = BattleSoundVolume(), spread = volume * _pitchDelta;
    if (!_shotSource || !_shotSoundsSet || volume <= 0) return;
    // With volume 0.5 and `_pitchDelta` 0.1 the spread is 0.05, and the draw lies between 0.45 and
    // 0.55. A draw of zero or less needs a `_pitchDelta` of at least 1, and is replaced by the
    // spread.
    const float drawn = Random::Current().Range(volume - spread, volume + spread);
    _shotSoundsSet->PlayRandom(*_shotSource, drawn > 0 ? drawn : spread);
}

void WeaponKit::PlayReloadSound(bool isStart) {
    // Both clips must be set, even though one call plays only one of them.
    if (_reloadSource && _reloadOnSound && _reloadOffSound)
        _reloadSource->PlayOneShot(isStart ? _reloadOnSound : _reloadOffSound, BattleSoundVolume());
}

void WeaponKit::ShowTracer(const glm::vec3& target) {
    if (_tracer && _cannonEnd) _tracer->Show(_cannonEnd->WorldPosition(), target);
}
