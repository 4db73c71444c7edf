#pragma once
#include "game/state/catalogue/items/Bodykit.h"

/// A camouflage pattern.
class Pattern : public Bodykit {
public:
    static constexpr std::string_view PREFS_DECAL_PREFIX = "recentlyUnblockedPattern";

    explicit Pattern(const BodykitInEditor& definition) : Bodykit(definition, PREFS_DECAL_PREFIX) {}
};
