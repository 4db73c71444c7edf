#pragma once
#include "game/state/catalogue/items/Bodykit.h"

/// A decal; a soldier's decal is the weapon.
class Decal : public Bodykit {
public:
    static constexpr std::string_view PREFS_DECAL_PREFIX = "recentlyUnblockedDecal";
    static constexpr int VICTORY_DAY_STICKER_ID_DEFAULT = 11;

    explicit Decal(const BodykitInEditor& definition) : Bodykit(definition, PREFS_DECAL_PREFIX) {}

    /// Bots never wear this one.
    bool IsForVictoryDay() const { return id == VICTORY_DAY_STICKER_ID_DEFAULT; }
};
