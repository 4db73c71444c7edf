#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// The kind of advertisement that is asked for.
NAMED_ENUM(AdsType, int, None, Any, Interstitial, Rewarded, Banner)

}  // namespace Novaru::Core::Enums
