/*
 * Reports the walker's position and counters as one line of status text.
 */
#include "game/features/diagnostics/yard/YardScore.h"

COMPONENT(YardScore);

std::vector<std::string> YardScore::StatusLines() const {
    // A height of -0.04 rounds to -0 and prints as 0.0.
    const glm::vec3 place = glm::round(Owner().WorldPosition() * 10.f) / 10.f + 0.f;  // adding 0 turns -0 into 0
    return {fmt::format("walker: x={:.1f} y={:.1f} z={:.1f} steps={} puddles={} hits={} arrivals={}", place.x, place.y,
                        place.z, steps, puddles, hits, arrivals)};
}
