#pragma once
#include <glm/vec3.hpp>
#include <vector>

#include "engine/core/Random.h"

/// All of these belong to the main thread.
namespace MiscToolsCommon {

/// The game's view of the engine's random numbers, which a test can seed. A range that runs backwards throws.
struct SharedRandom {
    /// From 0 up to but not including the bound; 0 for a bound of 0.
    int Next(int bound) const;
    /// From low up to but not including high; low where they are equal.
    int Next(int low, int high) const;
    /// From 0 up to but not including 1.
    double NextDouble() const;
};
inline constexpr SharedRandom random;

/// Whether a chance from 0 to 1 has come true.
bool Try(float probability);
double NextRandomDouble(double min, double max);
glm::vec3 GetRandomPointInsideSphere(const glm::vec3& center, float radius);

/// Each index as often as its weight says. Without any weight it is 0, and nothing is drawn.
int GetRandomIndex(const std::vector<int>& weights);
/// The same, but where all weights are 0 it is the last index, and -1 without any.
int PickWeightedIndex(const std::vector<int>& weights);

/// So many values, each drawn by itself as often as its weight says.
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
