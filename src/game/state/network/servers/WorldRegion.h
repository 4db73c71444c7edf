#pragma once
#include "engine/core/Enum.h"

/// The part of the world that a game server serves.
NAMED_ENUM(WorldRegion, int, Debug = -1, Europe = 0, Asia = 1, Debug2 = 2);
