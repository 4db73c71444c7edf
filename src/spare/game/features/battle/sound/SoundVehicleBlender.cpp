/*
 * Starts all the engine loops silently at once, then lets the speed decide each frame how loud
 * each one is. Play and Stop act on the whole set.
 */
#include "game/features/battle/sound/SoundVehicleBlender.h"

COMPONENT(SoundVehicleBlender, _moveForwardSounds, _moveBackwardSounds, _idleSound);

namespace {
// With min 10, normMin 20, normMax 40 and max 60, speeds 15 and 50 both give 0.5, and 30 gives 1.
float VolumeAt(const VehicleSoundItem& sound, float speed) {
    if (speed < sound.min || speed > sound.max) return 0;
    if (speed < sound.normMin) return engine::InverseLerp(sound.min, sound.normMin, speed);
    return speed > sound.normMax ? engine::InverseLerp(sound.max, sound.normMax, speed) : 1;
}
}  // namespace

void SoundVehicleBlender::OnStart() {
    _allSounds = _moveForwardSounds;
    _allSounds.push_back(_idleSound);
    std::ranges::copy(_moveBackwardSounds, std::back_inserter(_allSounds));
    engine::LogInfo("Start EngineSoundSwitcher");
    // Sources are added in the order of _allSounds, because OnFrame pairs the two by index.
    for (const VehicleSoundItem& sound : _allSounds) _audioSources.emplace_back(&SetAudioSource(sound.clip, true, 0));
    Play();
}

void SoundVehicleBlender::OnFrame() {
    for (std::size_t index = 0; index < _audioSources.size(); ++index)
        _audioSources[index]->SetVolume(VolumeAt(_allSounds[index], _speed));
}

void SoundVehicleBlender::Play() {
    for (const auto& sound : _audioSources) sound->Play();
}

void SoundVehicleBlender::Stop() {
    for (const auto& sound : _audioSources) sound->Stop();
}
