/*
 * Converts between UTC and the device's wall clock by adding or subtracting the zone's offset, and
 * writes dates by cutting a pattern into runs of equal letters. Both kinds of time count from the
 * same epoch, so only their types tell which one is meant.
 */
#include "engine/text/DateTime.h"

#include <fmt/format.h>

#include <ctime>

using namespace std::chrono;

namespace engine {
namespace {

seconds OffsetAt(UtcTime time) {
    tzset();  // a traveller may have changed the zone since the last call
    // Rounding down, not towards zero, keeps moments before 1970 in their own second.
    std::time_t moment = floor<seconds>(time).time_since_epoch().count();
    std::tm local{};
    return seconds(localtime_r(&moment, &local) ? local.tm_gmtoff : 0);
}

/// One run of equal letters of a pattern.
std::string FormatField(LocalTime time, std::string_view letters) {
    // Rounding down leaves a time of day that is not negative, even before 1970.
    const auto midnight = floor<days>(time);
    const year_month_day date(midnight);
    const hh_mm_ss clock(time - midnight);
    const auto hour = clock.hours().count();
    auto padded = [&](long number) { return fmt::format("{:0{}}", number, letters.size()); };
    switch (letters.front()) {
        case 'y': return padded(letters.size() <= 2 ? int(date.year()) % 100 : int(date.year()));
        case 'M': return padded(unsigned(date.month()));
        case 'd': return padded(unsigned(date.day()));
        case 'H': return padded(hour);
        case 'h': return padded(make12(clock.hours()).count());
        case 'm': return padded(clock.minutes().count());
        case 's': return padded(clock.seconds().count());
        // The fraction is cut, not rounded: a count of 1500 becomes "0015000", of which "fff"
        // shows "001".
        case 'f': return fmt::format("{:06}0", clock.subseconds().count()).substr(0, letters.size());
        case 't': return std::string(is_am(clock.hours()) ? "AM" : "PM").substr(0, letters.size());
        default: return std::string(letters);
    }
}

}  // namespace

LocalTime ToLocal(UtcTime time) { return LocalTime(time.time_since_epoch() + OffsetAt(time)); }

UtcTime ToUtc(LocalTime time) {
    // The offset depends on the moment, which is the result: a first guess brings it within an hour.
    const UtcTime sameFigures(time.time_since_epoch());
    // In Berlin, on the night when clocks go from 2:00 to 3:00, the figures 1:30 first get the
    // offset +2, which leads to 23:30 UTC. There the offset is +1, and the result is 0:30 UTC.
    return sameFigures - OffsetAt(sameFigures - OffsetAt(sameFigures));
}

std::string FormatDate(LocalTime time, std::string_view pattern) {
    std::string text;
    while (!pattern.empty()) {
        // "dd.MM" yields "dd", "." and "MM". A run has at least one byte, so the loop ends; a
        // character of several bytes may be split, but its bytes are copied in order.
        auto letters = pattern.substr(0, pattern.find_first_not_of(pattern.front()));
        text += FormatField(time, letters);
        pattern.remove_prefix(letters.size());
    }
    return text;
}

std::string FormatDate(UtcTime time, std::string_view pattern) {
    // The figures of UTC itself are written; for the device's zone, pass the result of ToLocal.
    return FormatDate(LocalTime(time.time_since_epoch()), pattern);
}

}  // namespace engine
