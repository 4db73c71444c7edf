#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/battle/sound/AudioWrapper.h"

/// The base of a unit's sound controllers: gives each of their sounds a source of its own on the unit.
class SoundControllerBase : public engine::Component {
public:
    static constexpr float DYNAMIC_ENGINE_PITCH_MIN = 1, DYNAMIC_ENGINE_PITCH_MAX = 1.15f;
    static constexpr float DYNAMIC_ENGINE_PITCH_MIN_TSL = 1, DYNAMIC_ENGINE_PITCH_MAX_TSL = 1.1f;
    static constexpr float DYNAMIC_ENGINE_VOLUME_MIN = .5f, DYNAMIC_ENGINE_VOLUME_MAX = 1;
    static constexpr float ENGINE_VOLUME = 1, IDLE_VOLUME = 1.2f, ACCELERATION_VOLUME = .8f, REVERSE_VOLUME = 1;
    static constexpr float CATERPILLAR_VOLUME = 1.2f, ROTATION_VOLUME = 1;
    static constexpr float TURRET_VOLUME = 1, TURRET_ROTATION_VOLUME = .55f;
    static constexpr float SHOT_VOLUME = 1.1f, RELOADING_VOLUME = .5f;
    static constexpr float EXPLOSION_VOLUME = 1.2f, TANK_HIT_VOLUME = 1.2f, COLLISION_VOLUME = 1;
    static constexpr float FADING_SPEED = .6f;  // volume a second

    /// Adds a source that is heard from the unit's place. It does not play yet.
    AudioWrapper& SetAudioSource(engine::AudioClipPointer clip, bool loop, float selfVolume);

protected:
    void OnInjected() override { AfterInjectHandler(); }
    virtual void AfterInjectHandler() { Subscribe(); }
    /// Every controller overrides this; the base logs an error.
    virtual void Subscribe();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
