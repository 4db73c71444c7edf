#pragma once
#include <cstdint>
#include <string>

#include "game/common/time/TimeStamps.h"

/// Unix time stamps, and the countdowns that the player reads.
namespace Clock {

inline constexpr int MINUTE_SECONDS = 60;
inline constexpr int HOUR_SECONDS = 60 * MINUTE_SECONDS;
inline constexpr int DAY_SECONDS = 24 * HOUR_SECONDS;
inline constexpr int MONTH_SECONDS = 30 * DAY_SECONDS;
inline constexpr int YEAR_SECONDS = 365 * DAY_SECONDS;

engine::UtcTime UnixTimeStampToDateTime(UnixTimeStamp timeStamp);
/// Rounded down to whole seconds.
UnixTimeStamp DateTimeToUnixTimeStamp(engine::UtcTime time);
UnixTimeStamp DateTimeToUnixTimeStamp(engine::LocalTime time);

/// Formats a duration by its two largest units: "1d 2h". With `trimmedResult` it reads "1 d 2 h", and a second part of
/// 0 is omitted. With `isIgnoreAsian`, Asian languages use the Latin unit titles, too.
std::string GetTimerString(std::int64_t seconds, bool trimmedResult = false, bool isIgnoreAsian = false);
/// "1d 1:01:01", or "1:02:05".
std::string GetFullTimerString(std::int64_t seconds);

}  // namespace Clock

/// Helpers that format dates and times of day.
namespace DateTimeExtensions {

/// Formats a time of day as "07:05:09".
template <class Time> std::string GetTimeString(Time time) { return engine::FormatDate(time, "HH:mm:ss"); }
/// Whole days since 1970, whatever the time zone.
template <class Time> int TotalDays(Time time) {
    return int(std::chrono::duration_cast<std::chrono::days>(time.time_since_epoch()).count());
}

}  // namespace DateTimeExtensions
