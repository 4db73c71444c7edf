/*
 * Turns a parameter value or a 2D point into one weight per clip, written to the slot with the
 * same index as the clip's point. Both functions clear the weights, keep the nearest candidate on
 * each side in a Best, and split the weight between the two. With at least one point the weights
 * add up to 1.
 */
#include "engine/animation/Blend.h"

namespace engine {

namespace {
float Cross(const glm::vec2& a, const glm::vec2& b) { return a.x * b.y - a.y * b.x; }

/// The index with the best score of those offered.
struct Best {
    std::optional<std::size_t> index;
    float score = -INFINITY;

    // The first offer is taken whatever its score; of equal scores the earlier one stays, so
    // duplicate points give the weight to the first.
    void Offer(std::size_t offered, float offeredScore) {
        if (!index || offeredScore > score) *this = {offered, offeredScore};
    }
};
}  // namespace

void WeighAlongLine(float value, std::span<const glm::vec2> points, std::span<float> weights) {
    std::ranges::fill(weights, 0);
    Best below, above;
    for (std::size_t i = 0; i < points.size(); ++i)
        (points[i].x <= value ? below : above).Offer(i, -std::abs(points[i].x - value));
    // With points at 0, 2 and 6 and a value of 3, below is 2 and above is 6, which get .75 and
    // .25. Outside the range only one side exists, and it takes everything.
    if (below.index && above.index) {
        weights[*above.index] = InverseLerp(points[*below.index].x, points[*above.index].x, value);
        weights[*below.index] = 1 - weights[*above.index];
    } else if (const auto only = below.index ? below.index : above.index) {
        weights[*only] = 1;
    }
}

void WeighAroundOrigin(const glm::vec2& point, std::span<const glm::vec2> points, std::span<float> weights) {
    std::ranges::fill(weights, 0);
    std::optional<std::size_t> origin;
    Best left, right;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const float distance = glm::length(points[i]);
        if (distance < 1e-5f) origin = i;
        else (Cross(point, points[i]) >= 0 ? left : right).Offer(i, glm::dot(point, points[i]) / distance);
    }

    // Solves point = r * right + l * left. An area that is not positive means that the two
    // directions are half a turn or more apart, or that one is missing. With right (1, 0), left
    // (0, 2) and point (.5, .5) the area is 2, the weights are .5 and .25, and the origin gets
    // .25.
    const float area = left.index && right.index ? Cross(points[*right.index], points[*left.index]) : 0;
    if (area > 1e-5f) {
        weights[*right.index] = Cross(point, points[*left.index]) / area;
        weights[*left.index] = Cross(points[*right.index], point) / area;
    } else if (const Best& nearest = left.score > right.score ? left : right; nearest.index) {
        // The share is how far the point reaches along this clip's direction; a clip that lies
        // behind gets 0.
        weights[*nearest.index] = std::max(0.f, nearest.score / glm::length(points[*nearest.index]));
    }

    const float sum = std::reduce(weights.begin(), weights.end());
    // Beyond the clips the sum exceeds 1 and is scaled back, so the origin gets nothing.
    if (origin && sum <= 1) weights[*origin] = 1 - sum;
    else if (sum > 0) std::ranges::for_each(weights, [=](float& weight) { weight /= sum; });
    else if (!weights.empty()) weights[0] = 1;
}

}  // namespace engine
