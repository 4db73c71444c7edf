#include "game/state/project/sound/Audio_Random_Loop.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/scene/HierarchyExtensions.h"

COMPONENT(Audio_Random_Loop, _clips, _output, _minDelay, _maxDelay, _minPitch, _maxPitch, _spatialBlend, _loop);

void Audio_Random_Loop::OnStart() {
    _source = &NV::ExtensionMethods::GetOrAdd<engine::AudioSource>(Owner());
    _source->output = _output;
    _source->spatialBlend = _spatialBlend;
    if (!_clips.empty()) PlayNowAndThen();
}

engine::Routine Audio_Random_Loop::PlayNowAndThen() {
    do {
        do co_await engine::NextFrame();
        while (_source->IsPlaying());
        co_await engine::Seconds(_random->Range(_minDelay, _maxDelay));
        PlayRandom();
    } while (!_loop);
}

void Audio_Random_Loop::PlayRandom() {
    _source->SetClip(CollectionExtensions::GetRandomItem(_clips));
    _source->pitch = _random->Range(_minPitch, _maxPitch);
    _source->loop = _loop;
    _source->Play();
}
