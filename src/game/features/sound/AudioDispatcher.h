#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/sound/AudioSourceInsert.h"

/// Plays single sounds on a pool of reusable sources. It lives for the run.
class AudioDispatcher : public engine::Component {
public:
    using Channel = AudioSourceInsert::Channel;
    using Clip = engine::AudioClipPointer;
    /// The object that carries a sound along while it plays; may be null.
    using Parent = engine::SceneObject*;

    static inline engine::Ref<AudioDispatcher> Instance;

    /// Sounds that are farther from the camera are not played.
    static float MaxDistance() { return Instance->_maxDistance; }
    /// Gives a source the range, roll-off and mixer group that all sounds of a battle share.
    static void SetUpRange(engine::AudioSource& source);

    // A missing clip plays nothing. A factor scales the player's sound volume. A sound without a position plays at its
    // parent, or else at the main camera.
    static void PlayClip(const Clip& clip);
    static void PlayClipAtPosition(const Clip& clip, Parent parent);
    static void PlayClipAtPosition(const Clip& clip, const glm::vec3& position, Parent parent = nullptr);
    static void PlayClipAtPosition(const Clip& clip, float factor, Parent parent);
    static void PlayClipAtPosition(const Clip& clip, const glm::vec3& position, float factor, Parent parent = nullptr);
    static void PlayClipAtPosition(const Clip& clip, float factor, Channel channel, Parent parent);
    static void PlayClipAtPosition(const Clip& clip, Channel channel, const glm::vec3& position,
                                   Parent parent = nullptr);
    /// `volume` is the source's volume itself, independent of the player's settings.
    static void PlayClipAtPosition(const Clip& clip, float volume, Channel channel, const glm::vec3& position,
                                   Parent parent = nullptr);
    static void PlayClip2DWithRandomPitch(const Clip& clip, float factor, float minPitch, float maxPitch);

    static void Stop(const Clip& clip);
    static bool IsPlaying(const Clip& clip);
    /// Adds a source to the object. It follows the player's sound volume, and the pool never reuses it.
    static engine::AudioSource& CreateAudioSource(engine::SceneObject& target, Channel channel);

    const std::vector<AudioSourceInsert>& Pool() const { return _audioSourceInserts; }

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    AudioSourceInsert* Start(const Clip& clip, float volume, Channel channel, const glm::vec3& position, Parent parent);
    AudioSourceInsert& FindFreeSource(Channel channel);
    AudioSourceInsert& AddSource(Channel channel, engine::SceneObject* target = nullptr);
    void ApplyVolume();
    engine::Flow KeepCleaning();
    void Clean();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    int _audioSourceAmount = 5;
    float _maxDistance = 65;
    float _sourcesCleaningInterval = 10;

    int _lastInsertId = 0;
    std::vector<AudioSourceInsert> _audioSourceInserts;
};
