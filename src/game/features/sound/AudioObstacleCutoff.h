#pragma once
#include "engine/physics/LayerMask.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"

/// Muffles the source on its object while scenery stands between it and the camera.
class AudioObstacleCutoff : public engine::Component {
public:
    static constexpr float INITIAL_FREQUENCY = 21990;  // hertz
    /// A shorter clip is muffled at once, a longer one gradually.
    static constexpr float INSTANT_CUTOFF_CLIP_LENGTH = 4;

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    float _speed = 1.5f;
    float _minFrequency = 4186;

    engine::Ref<engine::AudioSource> _source;
    engine::Ref<engine::AudioLowPassFilter> _filter;
    engine::LayerMask _layerMask;
};
