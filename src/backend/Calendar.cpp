#include "backend/Calendar.h"

#include <fmt/format.h>

#include "engine/async/UnixTime.h"

namespace backend {

using namespace std::chrono;

void Calendar::SetDaysAhead(std::int64_t days) {
    if (days < 0 || days > MAX_DAYS_AHEAD)
        throw std::invalid_argument(fmt::format("the server's date can be 0 to {} days ahead", MAX_DAYS_AHEAD));
    _daysAhead = int(days);
}

namespace {
constexpr std::int64_t YEAR = seconds(days(365)).count();
/// The game is younger: a machine with an earlier date has lost it.
constexpr std::int64_t EARLIEST = sys_seconds(sys_days(year(2026) / January / 1)).time_since_epoch().count();
}  // namespace

void Calendar::GoOnFrom(std::int64_t latestKnownTime) {
    _lostSeconds = std::max<std::int64_t>(latestKnownTime - engine::UnixTime(), 0);
}

/// No time stamp can be earlier than 1971, so without a known time 1970 is a year later.
std::int64_t Calendar::UnixTime() const {
    std::int64_t now = engine::UnixTime();
    if (now < EARLIEST) now += _lostSeconds;
    return (now < YEAR ? now + YEAR : now) + seconds(days(_daysAhead.load())).count();
}

std::int64_t Calendar::GameTimeStamp() const { return UnixTime() - YEAR; }

}  // namespace backend
