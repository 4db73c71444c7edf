#pragma once
#include <cmath>
#include <compare>

#include "engine/text/DateTime.h"

/// Seconds since the start of a year, UTC. Stamps that count from different years do not mix without As<>().
template <int ORIGIN_YEAR> struct TimeStampFrom {
    static constexpr std::chrono::sys_days ORIGIN = std::chrono::year(ORIGIN_YEAR) / 1 / 1;
    /// About 3,000 years. `ToUtc` limits stamps to it, since a server may send any number.
    static constexpr double FARTHEST = 1e11;

    double seconds = 0;

    /// Keeps the fraction of a second.
    static constexpr TimeStampFrom Of(engine::UtcTime time) {
        return {std::chrono::duration<double>(time - ORIGIN).count()};
    }
    constexpr engine::UtcTime ToUtc() const {
        const double bounded = seconds > FARTHEST ? FARTHEST : seconds > -FARTHEST ? seconds : -FARTHEST;
        return ORIGIN + std::chrono::round<engine::UtcTime::duration>(std::chrono::duration<double>(bounded));
    }
    /// Rounded down to whole seconds.
    TimeStampFrom Floor() const { return {std::floor(seconds)}; }
    /// Converts the stamp to one that counts from another year.
    template <class Other> constexpr Other As() const {
        return {seconds + std::chrono::duration<double>(ORIGIN - Other::ORIGIN).count()};
    }

    constexpr TimeStampFrom operator+(double duration) const { return {seconds + duration}; }
    constexpr TimeStampFrom operator-(double duration) const { return {seconds - duration}; }
    constexpr double operator-(TimeStampFrom earlier) const { return seconds - earlier.seconds; }
    constexpr auto operator<=>(const TimeStampFrom&) const = default;
};

/// Unix time: the corrected server time, the end of VIP and every other date from the server.
using UnixTimeStamp = TimeStampFrom<1970>;
/// The game's own scale, 365 days behind Unix time: GameData::CurrentTimeStamp and the stamps of MiscToolsCommon.
using GameTimeStamp = TimeStampFrom<1971>;
