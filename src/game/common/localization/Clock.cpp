/*
 * Converts between time stamps and dates, and writes durations as countdown text. Both timer
 * functions split the seconds into days, hours, minutes and rest with `GetSeparatedTime`, which
 * takes the unit titles from `GetTitles`. The titles are kept between calls, so a countdown stays
 * readable while a language loads. A `Localizer` must exist before either timer function is
 * called.
 */
#include "game/common/localization/Clock.h"

#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"

namespace {

using Titles = std::array<std::string, 4>;

/// The unit titles for days, hours, minutes and seconds. While a language is loading, the previous titles are used.
/// Right after a number, without a blank, stands a short sign for the day.
Titles GetTitles(bool isIgnoreAsian, bool hasBlank) {
    static engine::PerRun<Titles> titles;
    const Localizer& localizer = *Localizer::Instance;
    // Returns before the stored titles are touched, so the Latin letters never replace them.
    if (isIgnoreAsian && Localizer::IsAsianFont(localizer.Language())) return {"d", "h", "m", "s"};
    if (localizer.Loaded())
        *titles = {localizer.GetText("TimeDays"), localizer.GetText("TimeHours"), localizer.GetText("TimeMinutes"),
                   localizer.GetText("TimeSeconds")};
    Titles chosen = *titles;
    // Changes the copy, so the stored titles keep the normal day title for calls with a blank.
    if (!hasBlank) Novaru::Core::Ex::LocalizerEx::ExTryGetText(localizer, "TimeDaysShort", chosen[0]);
    return chosen;
}

/// A number of days, hours, minutes or seconds, with the unit's title.
struct TimePart {
    std::int64_t count;
    std::string title;
};

std::array<TimePart, 4> GetSeparatedTime(std::int64_t seconds, bool isIgnoreAsian = false, bool hasBlank = false) {
    using namespace Clock;
    const auto [days, hours, minutes, rest] = GetTitles(isIgnoreAsian, hasBlank);
    // Each remainder drops the larger units: 93784 seconds give 1 day, 2 hours, 3 minutes and 4
    // seconds.
    return {{
        {seconds / DAY_SECONDS, days},
        {seconds % DAY_SECONDS / HOUR_SECONDS, hours},
        {seconds % HOUR_SECONDS / MINUTE_SECONDS, minutes},
        {seconds % MINUTE_SECONDS, rest},
    }};
}

}  // namespace

engine::UtcTime Clock::UnixTimeStampToDateTime(UnixTimeStamp timeStamp) { return timeStamp.ToUtc(); }

UnixTimeStamp Clock::DateTimeToUnixTimeStamp(engine::UtcTime time) { return UnixTimeStamp::Of(time).Floor(); }

UnixTimeStamp Clock::DateTimeToUnixTimeStamp(engine::LocalTime time) {
    return DateTimeToUnixTimeStamp(engine::ToUtc(time));
}

std::string Clock::GetTimerString(std::int64_t seconds, bool trimmedResult, bool isIgnoreAsian) {
    const auto write = [&](const TimePart& part) {
        return fmt::format("{}{}{}", part.count, trimmedResult ? " " : "", part.title);
    };
    const auto parts = GetSeparatedTime(seconds, isIgnoreAsian, trimmedResult);
    // Stops at minutes, so that `first + 1` stays inside the array; 59 seconds read "0m 59s".
    const std::size_t first = parts[0].count >= 1 ? 0 : parts[1].count >= 1 ? 1 : 2;
    const TimePart& second = parts[first + 1];

    std::string text = write(parts[first]);
    // Smaller units are not searched for a value: trimmed, 1 day and 5 minutes read "1 d", as the
    // hours are 0.
    if (!trimmedResult || second.count != 0) text += " " + write(second);
    return std::string(engine::Trim(text));
}

std::string Clock::GetFullTimerString(std::int64_t seconds) {
    const auto [days, hours, minutes, rest] = GetSeparatedTime(seconds);
    // Below one day this part is empty, and the trim removes the blank that the format leaves in
    // front.
    const std::string dayPart = days.count >= 1 ? fmt::format("{}{}", days.count, days.title) : "";
    return std::string(
        engine::Trim(engine::Format("{0} {1}:{2:D2}:{3:D2}", dayPart, hours.count, minutes.count, rest.count)));
}
