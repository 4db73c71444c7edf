#pragma once
#include "backend/Calendar.h"

namespace backend {

constexpr std::int64_t SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 24 * SECONDS_PER_HOUR;

/// Whole days since 1970.
inline std::int64_t Today(const Calendar& calendar) { return calendar.UnixTime() / SECONDS_PER_DAY; }

/// Whether a delivery, a training or the like is complete. It counts as complete 2 seconds early: a client whose clock
/// is slightly ahead has already shown it so.
inline bool HasArrived(double readyTime, double now) {
    constexpr double EARLY_SECONDS = 2;
    return readyTime <= now + EARLY_SECONDS;
}

}  // namespace backend
