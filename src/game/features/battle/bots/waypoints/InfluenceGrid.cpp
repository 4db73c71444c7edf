#include "game/features/battle/bots/waypoints/InfluenceGrid.h"

namespace Bots {

InfluenceGrid::InfluenceGrid(glm::ivec2 size, glm::ivec2 corner)
    : _size(glm::max(size, 1)),
      _corner(corner),
      _influences(std::size_t(_size.x + 2) * std::size_t(_size.y + 2)),
      _influencesBuffer(_influences) {}

float InfluenceGrid::GetValue(int x, int y) const {
    const glm::ivec2 cell = glm::clamp({x, y}, _corner, _corner + _size - 1) - _corner;
    return _influences[IndexOf(cell.x, cell.y)];
}

void InfluenceGrid::SetInfluence(glm::ivec2 cell, float value) {
    if (cell != glm::clamp(cell, _corner, _corner + _size - 1)) return;
    _influences[IndexOf(cell.x - _corner.x, cell.y - _corner.y)] = value;
}

void InfluenceGrid::UpdateInfluenceZones() {
    const float edge = std::exp(-DECAY), diagonal = std::exp(-DECAY * std::numbers::sqrt2_v<float>);
    std::swap(_influences, _influencesBuffer);
    for (int y = 0; y < _size.y; ++y) {
        const float* below = &_influencesBuffer[IndexOf(0, y - 1)];
        const float* before = &_influencesBuffer[IndexOf(0, y)];
        const float* above = &_influencesBuffer[IndexOf(0, y + 1)];
        float* after = &_influences[IndexOf(0, y)];
        for (int x = 0; x < _size.x; ++x) {
            const auto strongest = [&](auto pick) {
                return pick(edge * pick(pick(before[x - 1], before[x + 1]), pick(below[x], above[x])),
                            diagonal * pick(pick(below[x - 1], below[x + 1]), pick(above[x - 1], above[x + 1])));
            };
            const float least = strongest([](float one, float other) { return std::min(one, other); });
            const float most = strongest([](float one, float other) { return std::max(one, other); });
            const float target = std::abs(least) > most ? least : most;
            after[x] = before[x] + (target - before[x]) * MOMENTUM;
        }
    }
}

}  // namespace Bots
