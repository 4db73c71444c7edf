/*
 * Casts a line from the object to the main camera on each frame of a playing clip, and moves the
 * low-pass cutoff down while scenery blocks it and back up when it is clear.
 */
#include "game/features/sound/AudioObstacleCutoff.h"

#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"

using namespace engine;

COMPONENT(AudioObstacleCutoff, _speed, _minFrequency);

void AudioObstacleCutoff::OnWake() {
    _source = Owner().Get<AudioSource>();
    _filter = Owner().Get<AudioLowPassFilter>();
    if (!_filter) _filter = &Owner().Add<AudioLowPassFilter>();
    _filter->cutoffFrequency = INITIAL_FREQUENCY;
    _layerMask = LayerMask::Of({"Default", "Terrain"});
}

void AudioObstacleCutoff::OnFrame() {
    if (!_source || !_source->IsPlaying() || !_source->Clip() || !Camera::Main()) return;
    const auto obstacle = Physics::Current().Linecast(Owner().WorldPosition(), Camera::Main()->Owner().WorldPosition(),
                                                      _layerMask, Triggers::Ignore);
    const float target = obstacle ? _minFrequency : INITIAL_FREQUENCY;
    float& cutoff = _filter->cutoffFrequency;
    // With the default speed the cutoff moves at most 32985 hertz per second, so the whole way of
    // 17804 hertz takes about 0.54 seconds.
    if (_source->Clip()->Length() < INSTANT_CUTOFF_CLIP_LENGTH) cutoff = target;
    else cutoff = MoveTowards(cutoff, target, _speed * INITIAL_FREQUENCY * float(Time().delta));
}

void AudioObstacleCutoff::OnDisabled() {
    if (_filter) _filter->cutoffFrequency = INITIAL_FREQUENCY;
}
