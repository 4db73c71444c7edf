#pragma once
#include "game/features/social/Refusals.h"

namespace VideoRefusals {

/// Tells the player why the server has paid nothing for a video that he has watched.
inline void Tell(const Novaru::Core::Network::NetworkError& error) {
    using Novaru::Http::Error;
    Refusals::Tell(error, {{Error::ADVERTISIGN_AWARD_RECEIVED_OR_INTERNET, "lblVideoRewardTaken"},
                           {Error::ADVERTISIGN_NEED_TANK, "lblVideoNoModule"},
                           {Error::ADVERTISIGN_MIN_TIME_SCAN, "lblVideoTooSoon"}});
}

}  // namespace VideoRefusals
