#pragma once
#include "engine/Engine.h"

namespace NV::Models {

/// The kinds of chat rooms. Friends is the overview of all friends, Friend the private chat with one.
NAMED_ENUM(ChatRoom, int, Unspecified, Country, Region, City, Clan, Friends, Friend)

}  // namespace NV::Models
