#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// A slot for one of a network's ad units.
NAMED_ENUM(PlacementType, int, None, Interstitial, Rewarded1, Rewarded2, Rewarded3)

}  // namespace Novaru::Core::Enums
