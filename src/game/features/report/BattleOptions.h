#pragma once
#include "engine/data/Json.h"

namespace Http {

/// The settings of one battle's map bonuses.
struct BonusDispatcher {
    void reset() { *this = {}; }
    /// A missing key takes its default.
    void load(const engine::Json& settings);

    int bonusesInRoom = 4;
    float bonusRefreshInterval = 60;  // seconds
    int healthBonusChance = 10;
    int fuelBonusChance = 10;
    int attackBonusChance = 0;
    int reloadBonusChance = 0;
    int speedupBonusChance = 0;
    int landmineBonusChance = 0;
    int missileBonusChance = 0;
};

/// The options that the game server gives with its answer to a battle's start.
struct BattleOptions {
    void reset() { *this = {}; }
    void load(const engine::Json& options);

    bool loaded = false;
    BonusDispatcher bonusDispatcher;
};

}  // namespace Http
