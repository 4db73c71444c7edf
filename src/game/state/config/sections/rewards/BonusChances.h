#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Bonuses::Common {

/// The weights with which a kill drops gold, silver or experience.
struct BonusChances {
    /// From a reader inside "BonusesData". Values whose key is missing are kept.
    void Read(const JsonPrefs& section) {
        minPlayersForSpawn = section.ValueInt("minPlayersForBonusesSpawn", minPlayersForSpawn);
        goldChance = section.ValueInt("goldChance", goldChance);
        goldChanceMin = section.ValueInt("goldChanceMin", goldChanceMin);
        silverChance = section.ValueInt("silverChance", silverChance);
        experienceChance = section.ValueInt("experienceChance", experienceChance);
    }

    int minPlayersForSpawn = 3;
    int goldChanceMin = 10;  // the lowest weight of gold, for strong attackers
    int goldChance = 200;
    int silverChance = 500;
    int experienceChance = 600;
};

}  // namespace Novaru::Core::Bonuses::Common
