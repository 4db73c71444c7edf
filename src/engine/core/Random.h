#pragma once
#include <cstdint>
#include <ranges>

#include "engine/core/Single.h"

namespace engine {

/// The one source of random numbers, for the main thread. A test seeds it.
class Random : public Single<Random> {
public:
    Random();
    void Seed(std::uint64_t seed) { _state = seed; }

    /// From 0 to below 1.
    double Value();
    /// From the least to below the limit; the least if there is nothing between them.
    int Range(int least, int limit);
    float Range(float least, float most) { return least + (most - least) * float(Value()); }
    template <std::ranges::random_access_range Items> void Shuffle(Items& items) {
        auto first = std::ranges::begin(items);
        for (int count = int(std::ranges::size(items)); count > 1; --count)
            std::ranges::iter_swap(first + count - 1, first + Range(0, count));
    }

private:
    std::uint64_t _state;
};

}  // namespace engine
