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

std::int64_t Calendar::UnixTime() const { return engine::UnixTime() + seconds(days(_daysAhead.load())).count(); }

std::int64_t Calendar::GameTimeStamp() const { return UnixTime() - seconds(days(365)).count(); }

}  // namespace backend
