/*
 * Reads a point's vector from a flat list of numbers.
 */
#include "game/features/effects/TriggerSettings.h"

COMPONENT(Triggers::TriggerSettings, _pointCount, _isNeedLabels, _position, _offset, _effects);

namespace Triggers {

glm::vec3 TriggerSettings::At(const std::vector<float>& numbers, int point) {
    const std::size_t first = 3 * std::size_t(point);
    // Point 1 needs numbers 3 to 5, so a list of five gives zero.
    if (point < 0 || first + 3 > numbers.size()) return {};
    return {numbers[first], numbers[first + 1], numbers[first + 2]};
}

}  // namespace Triggers
