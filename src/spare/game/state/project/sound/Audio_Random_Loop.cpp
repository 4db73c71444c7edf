/*
 * Sets up an audio source on its object and runs a routine that waits for silence, pauses for a
 * random time and plays a random clip. The pause comes before the first clip too.
 */
#include "engine/sound/AudioSource.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/scene/HierarchyExtensions.h"

/// A sound of the surroundings: plays random clips at random pitches, with random pauses between them.
class Audio_Random_Loop : public engine::Component {
protected:
    void OnStart() override {
        _source = &NV::ExtensionMethods::GetOrAdd<engine::AudioSource>(Owner());
        _source->output = _output;
        _source->spatialBlend = _spatialBlend;
        // With no clips there is nothing to pick from, so the routine is not started.
        if (!_clips.empty()) PlayNowAndThen();
    }

private:
    engine::Routine PlayNowAndThen() {
        do {
            // Waits at least one frame, even when nothing is playing.
            do co_await engine::NextFrame();
            while (_source->IsPlaying());
            co_await engine::Seconds(_random->Range(_minDelay, _maxDelay));
            PlayRandom();
        } while (!_loop);
    }
    void PlayRandom() {
        _source->SetClip(CollectionExtensions::GetRandomItem(_clips));
        _source->pitch = _random->Range(_minPitch, _maxPitch);
        _source->loop = _loop;
        _source->Play();
    }

    engine::Inject<engine::Random> _random;
    std::vector<engine::AudioClipPointer> _clips;
    std::string _output;
    float _minDelay = 1, _maxDelay = 2;
    float _minPitch = .95f, _maxPitch = 1.05f;
    float _spatialBlend = 0;
    bool _loop = false;  // the first clip goes on for good
    engine::Ref<engine::AudioSource> _source;
};

COMPONENT(Audio_Random_Loop, _clips, _output, _minDelay, _maxDelay, _minPitch, _maxPitch, _spatialBlend, _loop);
