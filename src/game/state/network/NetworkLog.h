#pragma once
#include "game/common/logging/Log.h"

namespace Novaru::Core::Network {

using Analysis::Log;

/// The mark of the network's lines: `Log::Debug(this, "text", NETWORK);`.
inline constexpr Analysis::LogStyle NETWORK{.mark = "[NETWORK]"};

/// Log styles with the network's mark and a colour for each kind of line of the request layer.
namespace NetworkLog {
inline constexpr Analysis::LogStyle FAILED_TRY{.color = "#E9967A", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle REFUSAL{.color = "#FFE4B5", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle ALARM{.color = "#F08080", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle WEB_RESULT{.color = "#98FB98", .mark = "[NETWORK]"};
inline constexpr Analysis::LogStyle OPTIONS{.color = "orange", .mark = "[NETWORK]"};
}  // namespace NetworkLog

/// What the log may show of a token or a device id: only whether there is one.
inline std::string Masked(std::string_view secret) { return secret.empty() ? "" : "***"; }

}  // namespace Novaru::Core::Network
