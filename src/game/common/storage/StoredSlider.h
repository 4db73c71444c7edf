#pragma once
#include "engine/Engine.h"

/// A slider's value from the preferences. Returns the fallback if it is absent, out of range or not a number.
inline float StoredSlider(std::string_view key, float fallback, float highest = 1) {
    const float value = engine::Preferences::Current().GetFloat(key, fallback);
    return value >= 0 && value <= highest ? value : fallback;
}
