#include "game/common/random/RandomTools.h"

#include <numeric>

#include "engine/Engine.h"
#include "game/common/collections/SafeSequence.h"

namespace MiscToolsCommon {
namespace {

int TotalOf(const std::vector<int>& weights) {
    return engine::ToInt(std::accumulate(weights.begin(), weights.end(), 0.0));
}

/// The first index whose running total is above the draw.
std::optional<int> IndexOfDraw(const std::vector<int>& weights, std::int64_t draw) {
    for (int index = 0; index < std::ssize(weights); ++index) {
        draw -= weights[index];
        if (draw < 0) return index;
    }
    return std::nullopt;
}

}  // namespace

int SharedRandom::Next(int bound) const { return Next(0, bound); }

int SharedRandom::Next(int low, int high) const {
    if (low > high) throw std::out_of_range(fmt::format("there is no random number from {} up to {}", low, high));
    return engine::Random::Current().Range(low, high);
}

double SharedRandom::NextDouble() const { return engine::Random::Current().Value(); }

bool Try(float probability) { return random.NextDouble() <= probability; }

double NextRandomDouble(double min, double max) { return (max - min) * random.NextDouble() + min; }

glm::vec3 GetRandomPointInsideSphere(const glm::vec3& center, float radius) {
    auto draw = [] { return engine::Random::Current().Range(-1.f, 1.f); };
    for (;;) {
        const glm::vec3 point{draw(), draw(), draw()};
        if (glm::dot(point, point) <= 1) return center + point * radius;
    }
}

int GetRandomIndex(const std::vector<int>& weights) {
    const int total = TotalOf(weights);
    return total == 0 ? 0 : IndexOfDraw(weights, random.Next(total)).value();
}

int PickWeightedIndex(const std::vector<int>& weights) {
    if (const auto index = IndexOfDraw(weights, random.Next(TotalOf(weights)))) return *index;
    const int largest = std::max(SafeSequence::Max(weights), 0);
    return int(weights.rend() - std::find(weights.rbegin(), weights.rend(), largest)) - 1;
}

}  // namespace MiscToolsCommon
