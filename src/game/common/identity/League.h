#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// How high a player or a clan has climbed in the weekly tournament.
NAMED_ENUM(League, int, None, Bronze, Silver, Gold)

}  // namespace Novaru::Core::Enums
