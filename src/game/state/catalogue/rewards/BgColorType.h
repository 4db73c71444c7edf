#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// The background of the cell that shows a reward.
NAMED_ENUM(BgColorType, int, none, silver, gold, green, red)

}  // namespace Novaru::Core::Enums
