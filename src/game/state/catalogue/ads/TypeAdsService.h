#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Enums {

/// A network that shows advertisements.
NAMED_ENUM(TypeAdsService, std::int32_t, None, EngineAds, ApplovinMax, PlayerWon);

}  // namespace Novaru::Core::Enums
