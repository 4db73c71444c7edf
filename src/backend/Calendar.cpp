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
}

/// A board without a battery for its clock starts in 1970, and no time stamp can be earlier than 1971: there it is a
/// year later.
std::int64_t Calendar::UnixTime() const {
    const std::int64_t now = engine::UnixTime();
    return (now < YEAR ? now + YEAR : now) + seconds(days(_daysAhead.load())).count();
}

std::int64_t Calendar::GameTimeStamp() const { return UnixTime() - YEAR; }

}  // namespace backend
