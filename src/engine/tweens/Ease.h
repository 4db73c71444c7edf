#pragma once
#include "engine/core/Enum.h"

namespace engine {

/// How a tween's speed changes: `In` begins slowly, `Out` ends slowly.
NAMED_ENUM(Ease, int, Linear, InQuad, OutQuad, InOutQuad, InQuart)

/// The share of the way that is covered after a share of the time, both from 0 to 1.
float Eased(Ease ease, float share);

}  // namespace engine
