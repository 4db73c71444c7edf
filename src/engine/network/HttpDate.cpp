/*
 * Converts between Unix seconds and the date text of HTTP headers, with fmt for writing and
 * libcurl for reading.
 */
#include "engine/network/HttpDate.h"

#include <curl/curl.h>
#include <fmt/chrono.h>

namespace engine {

std::string FormatHttpDate(std::int64_t unixSeconds) {
    return fmt::format("{:%a, %d %b %Y %H:%M:%S} GMT", fmt::gmtime(std::time_t(unixSeconds)));
}

std::optional<std::int64_t> ParseHttpDate(const std::string& text) {
    const std::time_t seconds = curl_getdate(text.c_str(), nullptr);
    if (seconds == -1) return {};
    return seconds;
}

}  // namespace engine
