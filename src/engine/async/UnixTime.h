#pragma once
#include "engine/async/Clock.h"

namespace engine {

/// The device's date as whole seconds since 1970.
inline std::int64_t UnixTime() { return std::chrono::floor<std::chrono::seconds>(Now()).time_since_epoch().count(); }

}  // namespace engine
