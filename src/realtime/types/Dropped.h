#pragma once
#include <string_view>

namespace realtime {

/// Logs that something from another player was dropped. Each text is logged once, and only the first hundred, so that
/// a peer cannot fill the log.
void LogDropped(std::string_view what, std::string_view why);

}  // namespace realtime
