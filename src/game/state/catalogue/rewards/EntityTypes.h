#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// What kind of thing a reward is; `cam` is a camouflage pattern.
NAMED_ENUM(EntityTypes, int, none, money, consumable, cam, decal, vip, consumableKit, tank)

}  // namespace Novaru::Core::Enums
