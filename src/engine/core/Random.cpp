#include "engine/core/Random.h"

#include <random>

namespace engine {

Random::Random() {
    std::random_device device;
    _state = std::uint64_t(device()) << 32 | device();
}

/// SplitMix64: unlike the standard's distributions, it gives the same numbers with every library.
double Random::Value() {
    std::uint64_t bits = _state += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return double((bits ^ bits >> 31) >> 11) * 0x1p-53;
}

int Random::Range(int least, int limit) {
    return limit <= least ? least : int(least + std::int64_t(Value() * (double(limit) - least)));
}

}  // namespace engine
