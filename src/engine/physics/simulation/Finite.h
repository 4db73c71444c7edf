#pragma once
#include "engine/Engine.h"

namespace engine {

/// Returns the verdict, and logs the first failure of each kind in a run: "a velocity".
inline bool CheckFinite(bool isFinite, std::string_view what) {
    static PerRun<std::set<std::string>> logged;
    if (!isFinite && logged->emplace(what).second) LogWarning("Physics ignores {} that is not finite", what);
    return isFinite;
}

}  // namespace engine
