#pragma once
#include "game/features/battle/sound/SoundControllerBase.h"
#include "game/features/battle/sound/VehicleSoundItem.h"

/// Cross-fades a vehicle's looping engine sounds by its speed.
class SoundVehicleBlender : public SoundControllerBase {
public:
    void SetRpmQualifier(float speed) { _speed = speed; }
    void Play();
    void Stop();

protected:
    void Subscribe() override {}  // it is told the speed, and needs no events
    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<VehicleSoundItem> _moveForwardSounds, _moveBackwardSounds;
    VehicleSoundItem _idleSound;

    std::vector<VehicleSoundItem> _allSounds;
    std::vector<engine::Ref<AudioWrapper>> _audioSources;  // one for each of all sounds
    float _speed = 0;
};
