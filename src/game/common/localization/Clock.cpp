#include "game/common/localization/Clock.h"

#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"

namespace {

/// So many days, hours, minutes or seconds, and how that unit is written.
struct TimePart {
    std::int64_t count;
    std::string_view key;
    std::string_view shortTitle;
};

std::array<TimePart, 4> GetSeparatedTime(std::int64_t seconds) {
    using namespace Clock;
    return {{
        {seconds / DAY_SECONDS, "TimeDays", "d"},
        {seconds % DAY_SECONDS / HOUR_SECONDS, "TimeHours", "h"},
        {seconds % HOUR_SECONDS / MINUTE_SECONDS, "TimeMinutes", "m"},
        {seconds % MINUTE_SECONDS, "TimeSeconds", "s"},
    }};
}

std::string TitleOf(const TimePart& part, bool isIgnoreAsian) {
    const Localizer& localizer = *Localizer::Instance;
    if (isIgnoreAsian && Localizer::IsAsianFont(localizer.Language())) return std::string(part.shortTitle);
    return localizer.GetText(part.key);
}

}  // namespace

engine::UtcTime Clock::UnixTimeStampToDateTime(UnixTimeStamp timeStamp) { return timeStamp.ToUtc(); }

UnixTimeStamp Clock::DateTimeToUnixTimeStamp(engine::UtcTime time) { return UnixTimeStamp::Of(time).Floor(); }

UnixTimeStamp Clock::DateTimeToUnixTimeStamp(engine::LocalTime time) {
    return DateTimeToUnixTimeStamp(engine::ToUtc(time));
}

std::string Clock::GetTimerString(std::int64_t seconds, bool trimmedResult, bool isIgnoreAsian) {
    const auto write = [&](const TimePart& part) {
        return fmt::format("{}{}{}", part.count, trimmedResult ? " " : "", TitleOf(part, isIgnoreAsian));
    };
    const auto parts = GetSeparatedTime(seconds);
    const std::size_t first = parts[0].count >= 1 ? 0 : parts[1].count >= 1 ? 1 : 2;
    const TimePart& second = parts[first + 1];

    std::string text = write(parts[first]);
    if (!trimmedResult || second.count != 0) text += " " + write(second);
    return std::string(engine::Trim(text));
}

std::string Clock::GetFullTimerString(std::int64_t seconds) {
    const auto [days, hours, minutes, rest] = GetSeparatedTime(seconds);
    const std::string dayPart = days.count >= 1 ? fmt::format("{}{}", days.count, TitleOf(days, false)) : "";
    return std::string(
        engine::Trim(engine::Format("{0} {1}:{2:D2}:{3:D2}", dayPart, hours.count, minutes.count, rest.count)));
}
