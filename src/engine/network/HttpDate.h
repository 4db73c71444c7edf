#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace engine {

/// Seconds since 1970 as "Sun, 06 Nov 1994 08:49:37 GMT".
std::string FormatHttpDate(std::int64_t unixSeconds);
/// Seconds since 1970; none for a text that is no date.
std::optional<std::int64_t> ParseHttpDate(const std::string& text);

}  // namespace engine
