#pragma once
#include "backend/paths/Paths.h"

namespace backend {

/// The calendar, the tasks and the level awards, which are among the player's paths.
void AddRewardPaths(Paths& paths);

}  // namespace backend
