#pragma once
#include "engine/sound/AudioClip.h"

/// One engine sound. It is heard at speeds from `min` to `max`, and in full from `normMin` to `normMax`.
struct VehicleSoundItem {
    bool UsePitch() const { return usePitch; }

    std::string name = " ";
    engine::AudioClipPointer clip;
    float min = 0, normMin = 0, normMax = 0, max = 0;
    bool usePitch = false;
    float pitchMin = 1, pitchNormMin = 1, pitchNormMax = 1, pitchMax = 1;
};

RECORD(VehicleSoundItem, name, clip, min, normMin, normMax, max, usePitch, pitchMin, pitchNormMin, pitchNormMax,
       pitchMax);
