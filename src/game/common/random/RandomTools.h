#pragma once
#include <glm/vec3.hpp>
#include <vector>

#include "engine/core/Random.h"

/// Random choices. Main thread only.
namespace MiscToolsCommon {

/// The game's view of the engine's random numbers, which a test can seed. An inverted range throws.
struct SharedRandom {
    /// From 0 up to but not including the bound; 0 for a bound of 0.
    int Next(int bound) const;
    /// From low up to but not including high; low where they are equal.
    int Next(int low, int high) const;
    /// From 0 up to but not including 1.
    double NextDouble() const;
};
inline constexpr SharedRandom random;

/// Returns true with the given probability, from 0 to 1.
bool Try(float probability);
double NextRandomDouble(double min, double max);
glm::vec3 GetRandomPointInsideSphere(const glm::vec3& center, float radius);

/// Picks a random index by weight. Without any weight it returns 0 and draws no random number.
int GetRandomIndex(const std::vector<int>& weights);
/// Picks a random index by weight; returns the last index if all weights are 0, and -1 for an empty list.
int PickWeightedIndex(const std::vector<int>& weights);

/// Picks a number of values by weight, each independently of the others.
template <class T>
std::vector<T> GetRandomFromSeveral(const std::vector<int>& weights, const std::vector<T>& values, int count = 1) {
    std::vector<T> picks;
    for (int pick = 0; pick < count; ++pick) {
        const int index = PickWeightedIndex(weights);
        picks.push_back(index < 0 ? T{} : values.at(index));
    }
    return picks;
}

template <class List> void Shuffle(List& list) { engine::Random::Current().Shuffle(list); }

}  // namespace MiscToolsCommon
