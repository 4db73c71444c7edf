#pragma once
#include "backend/paths/Paths.h"

namespace backend {

/// The calendar, the tasks, the level awards and the rewards for videos, which are among the player's paths.
void AddRewardPaths(Paths& paths);

}  // namespace backend
