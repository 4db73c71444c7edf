/*
 * Gives the request layer's log lines one shared mark and a color for each kind of outcome, so
 * that a search for the mark finds them all and the color tells them apart.
 */
#pragma once
#include "game/common/logging/Log.h"

/// How the request layer's lines look in the log.
namespace Novaru::Core::Network::NetworkLog {

inline constexpr Analysis::LogStyle PLAIN{.mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle FAILED_TRY{.color = "#E9967A", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle REFUSAL{.color = "#FFE4B5", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle ALARM{.color = "#F08080", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle WEB_RESULT{.color = "#98FB98", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle OPTIONS{.color = "orange", .mark = "[NETWORK]"};

}  // namespace Novaru::Core::Network::NetworkLog
