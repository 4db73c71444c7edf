#include "game/features/battle/units/soldier/SoldierSounds.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/AudioSourceExtensions.h"
#include "game/state/project/sound/SoundSetItem.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(SoldierSounds, _stepSounds, _hitSounds, _hitBodySounds, _deathSounds, _respawnSound);

namespace {
constexpr float PITCH_OF_HITS_ON_PLAYER = .75f, LOUDNESS_OF_HITS_AMONG_OTHERS = 1 / 3.f;

AudioSource& AddSource(SceneObject& object, const SoundSetItem* settings) {
    auto& source = object.Add<AudioSource>();
    if (settings) AudioSourceExtensions::CopyProperties(source, *settings);
    return source;
}

/// The pitch is set each time, as the source keeps that of its last sound.
void PlayAt(const SoundSetItem* sounds, AudioSource& source, const glm::vec3& point, float loudness = 1,
            float pitch = 1) {
    if (!sounds) return;
    source.Owner().SetWorldPosition(point);
    sounds->PlayRandom(source, SettingsValues::SoundVolume() * loudness, pitch);
}
}  // namespace

void SoldierSounds::OnUnitCreated() {
    _stateDispatcher.Init(Unit());
    _stepAudioSource = &AddSource(Owner(), _stepSounds.Get());
    _deathAudioSource = &AddSource(Owner(), _deathSounds.Get());
    _hitAudioSource = &AddLooseSource("_hitGO", _hitSounds.Get());
    _hitBodyAudioSource = &AddLooseSource("_hitBodyGO", _hitBodySounds.Get());
    _grenadeSource = &AddLooseSource("_grenadeSoundGO", nullptr);
}

/// A source that does not move with the soldier.
AudioSource& SoldierSounds::AddLooseSource(std::string_view suffix, const SoundSetItem* settings) {
    return AddSource(BattleController::Instance->Owner().AddChild(Name() + std::string(suffix)), settings);
}

void SoldierSounds::OnDestroyed() {
    for (const auto& source : {_hitAudioSource, _hitBodyAudioSource, _grenadeSource})
        if (source) source->Owner().Destroy();
}

void SoldierSounds::PlayStep() {
    if (_stepSounds) _stepSounds->PlayRandom(*_stepAudioSource, SettingsValues::SoundVolume());
}

void SoldierSounds::PlayHit(const glm::vec3& point) { PlayAt(_hitSounds.Get(), *_hitAudioSource, point); }

void SoldierSounds::PlayBodyHit(const glm::vec3& point, const VehicleController& attacker,
                                const VehicleController& victim) {
    const float loudness = attacker.IsMain() || victim.IsMain() ? 1 : LOUDNESS_OF_HITS_AMONG_OTHERS;
    const float pitch = victim.IsMain() ? PITCH_OF_HITS_ON_PLAYER : 1;
    PlayAt(_hitBodySounds.Get(), *_hitBodyAudioSource, point, loudness, pitch);
}

void SoldierSounds::PlayGrenadeSound(const glm::vec3& point, const SoundSetItem& sounds) {
    if (!_grenadeSource) return;
    AudioSourceExtensions::CopyProperties(*_grenadeSource, sounds);
    PlayAt(&sounds, *_grenadeSource, point);
}

void SoldierSounds::PlayDeath() {
    if (!_deathSounds) Log::Error(this, "Sounds of Death for soldier is null");
    else if (!_deathSounds->PlayRandom(*_deathAudioSource, SettingsValues::SoundVolume()))
        Log::Error(this, "Something goes wrong with DeathSound");
}

void SoldierSounds::OnRespawned(bool) {
    if (Unit().IsMain() && _respawnSound)
        AudioDispatcher::PlayClipAtPosition(_respawnSound, Unit().Position(), &Owner());
}
