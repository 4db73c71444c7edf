#pragma once
#include "engine/core/Enum.h"

/// The steps of a turn at the wheel of fortune, in their order.
NAMED_ENUM(WheelState, int, Unavailable, ReadyToSpin, WaitingNextAttempt, WaitingFinishAds, Spin, StoppingInSector,
           WaitingRewardFromServer, ReadyToGetReward, RewardReceived)
