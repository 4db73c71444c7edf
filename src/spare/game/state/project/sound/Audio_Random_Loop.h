#pragma once
#include "engine/sound/AudioSource.h"

/// A sound of the surroundings: plays random clips at random pitches, with random pauses between them.
class Audio_Random_Loop : public engine::Component {
protected:
    void OnStart() override;

private:
    engine::Routine PlayNowAndThen();
    void PlayRandom();

    engine::Inject<engine::Random> _random;
    std::vector<engine::AudioClipPointer> _clips;
    std::string _output;
    float _minDelay = 1, _maxDelay = 2;
    float _minPitch = .95f, _maxPitch = 1.05f;
    float _spatialBlend = 0;
    bool _loop = false;  // the first clip goes on for good
    engine::Ref<engine::AudioSource> _source;
};
