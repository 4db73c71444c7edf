#pragma once
#include <string>

namespace backend {

inline constexpr int STAND_IN_CLIP_SECONDS = 3;

/// The only video that the provider's double offers: its name, a bar that fills, and a tone each second. It is made
/// when it is first asked for. Thread-safe.
const std::string& StandInClip();

}  // namespace backend
