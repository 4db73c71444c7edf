/*
 * Keeps keys sorted by x and interpolates between the two around a given x.
 */
#include "engine/sound/Curve.h"

namespace engine {

namespace {
float XOf(const glm::vec2& key) { return key.x; }
}  // namespace

// Stable, so keys that share an x keep their given order and form a step.
Curve::Curve(std::vector<glm::vec2> keys) : _keys(std::move(keys)) { std::ranges::stable_sort(_keys, {}, XOf); }

std::optional<float> Curve::At(float x) const {
    if (_keys.empty()) return std::nullopt;
    // The first key strictly beyond x, so the divisor below is above 0 even where keys share an x.
    // With keys (0, 1) and (0.5, 0.2), x = 0.25 gives 0.6.
    const auto next = std::ranges::upper_bound(_keys, x, {}, XOf);
    if (next == _keys.begin()) return next->y;
    const glm::vec2& last = *(next - 1);
    return next == _keys.end() ? last.y : std::lerp(last.y, next->y, (x - last.x) / (next->x - last.x));
}

bool ReadText(Curve& curve, std::string_view text) {
    std::vector<float> numbers;
    // On failure the curve keeps its old keys.
    if (!ReadText(numbers, text) || numbers.size() % 2 != 0) return false;
    std::vector<glm::vec2> keys;
    for (std::size_t at = 0; at < numbers.size(); at += 2) keys.emplace_back(numbers[at], numbers[at + 1]);
    curve = Curve(std::move(keys));
    return true;
}

}  // namespace engine
