#pragma once
#include <string>
#include <string_view>

#include "engine/async/Clock.h"

namespace engine {

/// A moment, the same all over the world.
using UtcTime = Date;
/// What a calendar and a clock on the wall show; it does not say where they hang.
using LocalTime = std::chrono::local_time<Date::duration>;

/// By the time zone of this device.
LocalTime ToLocal(UtcTime time);
UtcTime ToUtc(LocalTime time);

/// "dd.MM.yyyy HH:mm": y year, M month, d day, H hour to 23, h hour to 12, m minute, s second, f fraction of a second,
/// t "AM" or "PM". A letter is repeated for as many digits as it shall have at least; all else stands for itself.
std::string FormatDate(LocalTime time, std::string_view pattern);
std::string FormatDate(UtcTime time, std::string_view pattern);

}  // namespace engine
