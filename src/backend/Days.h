#pragma once
#include "backend/Calendar.h"

namespace backend {

constexpr std::int64_t SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 24 * SECONDS_PER_HOUR;

/// Whole days since 1970.
inline std::int64_t Today(const Calendar& calendar) { return calendar.UnixTime() / SECONDS_PER_DAY; }

/// Whether something that the player waits for has arrived. A client whose clock is a little ahead has seen it arrive,
/// and must not lose it again.
inline bool HasArrived(double readyTime, double now) {
    constexpr double EARLY_SECONDS = 2;
    return readyTime <= now + EARLY_SECONDS;
}

}  // namespace backend
