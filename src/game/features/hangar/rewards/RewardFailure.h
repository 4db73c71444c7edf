#pragma once
#include "game/ui/messagebox/Inform.h"

/// Tells the player that a request for a reward has failed.
inline void ShowRewardFailure() { Novaru::MessageBox::Inform("lblRewardNotCollected"); }
