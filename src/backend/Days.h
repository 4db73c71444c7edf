#pragma once
#include "backend/Calendar.h"

namespace backend {

constexpr std::int64_t SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 24 * SECONDS_PER_HOUR;

/// Whole days since 1970.
inline std::int64_t Today(const Calendar& calendar) { return calendar.UnixTime() / SECONDS_PER_DAY; }

/// Whether a time has come that a rule sets one interval ahead. One that lies over a week further ahead was set by a
/// clock that was wrong, and counts as come: else the rule would rest until then.
inline bool HasCome(std::int64_t time, std::int64_t interval, std::int64_t now) {
    return now >= time || time > now + interval + 7 * SECONDS_PER_DAY;
}

/// Whether a day has begun since the one that a rule has noted.
inline bool IsNewDay(const Calendar& calendar, std::int64_t notedDay) {
    return HasCome((notedDay + 1) * SECONDS_PER_DAY, SECONDS_PER_DAY, calendar.UnixTime());
}

/// Whether a delivery, a training or the like is complete. It counts as complete 2 seconds early: a client whose clock
/// is slightly ahead has already shown it so.
inline bool HasArrived(double readyTime, double now) {
    constexpr double EARLY_SECONDS = 2;
    return readyTime <= now + EARLY_SECONDS;
}

}  // namespace backend
