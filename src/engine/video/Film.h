#pragma once
#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/Synthesizer.h"

namespace engine {

/// Moving pictures with sound, in the one form that the engine plays: JPEG pictures and PCM sound in an AVI file.
struct Film {
    static constexpr std::size_t LARGEST_FILE = 32 << 20;
    static constexpr std::size_t MOST_FRAMES = 36'000;
    static constexpr int LONGEST_SIDE = 2048;
    static constexpr double HIGHEST_RATE = 120;  // frames a second

    /// In seconds.
    double Length() const { return double(frames.size()) / framesPerSecond; }

    glm::ivec2 size{0};
    double framesPerSecond = 0;
    std::vector<std::string> frames;  // a JPEG each; an empty one repeats the one before it
    std::optional<Samples> sound = {};
};

/// Throws for any other file, for a damaged one, and for one beyond the film's limits. May run on a worker.
Film ReadAvi(std::string_view bytes);
/// May run on a worker.
std::string WriteAvi(const Film& film);

}  // namespace engine
