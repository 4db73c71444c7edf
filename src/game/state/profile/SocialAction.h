#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Social {

/// What a player has done for the game on a social network.
NAMED_ENUM(SocialAction, int, bookmarked, joined, shared, invited, activated)

}  // namespace Novaru::Social
