#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Enums {

/// Who fights whom in a battle.
NAMED_ENUM(GameMode, std::int32_t, Unknown, Deathmatch, Team);

}  // namespace Novaru::Core::Enums
