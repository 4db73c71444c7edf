#pragma once
#include "game/common/logging/Log.h"

namespace Novaru::Core::Network {

using Analysis::Log;

/// The mark of the network's lines: `Log::Debug(this, "text", NETWORK);`.
inline constexpr Analysis::LogStyle NETWORK{.mark = "[NETWORK]"};

/// What the log may show of a token or a device id: only whether there is one.
inline std::string Masked(std::string_view secret) { return secret.empty() ? "" : "***"; }

}  // namespace Novaru::Core::Network
