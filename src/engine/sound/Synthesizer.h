#pragma once
#include "engine/sound/Recipe.h"

namespace engine {

/// A sound as a device takes it. With two channels, left and right take turns.
struct Samples {
    static constexpr int RATE = 44100;

    int channels = 1;
    std::vector<std::int16_t> values;
    int rate = RATE;  // of one channel, a second
};

/// Plays a recipe into samples, always the same ones: in stereo if an instrument is panned. Thread-safe.
Samples Synthesize(const Recipe& recipe);

}  // namespace engine
