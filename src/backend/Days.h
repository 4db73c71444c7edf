#pragma once
#include "backend/Calendar.h"

namespace backend {

constexpr std::int64_t SECONDS_PER_DAY = 86'400;

/// Whole days since 1970.
inline std::int64_t Today(const Calendar& calendar) { return calendar.UnixTime() / SECONDS_PER_DAY; }

}  // namespace backend
