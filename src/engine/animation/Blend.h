#pragma once
#include "engine/Engine.h"

namespace engine {

/// The weights of clips that lie along a line (x of their points): the two neighbours of the value share it.
void WeighAlongLine(float value, std::span<const glm::vec2> points, std::span<float> weights);
/// The weights of clips that lie in different directions around the origin, where one more may lie. The two
/// directions on either side of the point share it, and the clip at the origin takes what they leave.
void WeighAroundOrigin(const glm::vec2& point, std::span<const glm::vec2> points, std::span<float> weights);

}  // namespace engine
