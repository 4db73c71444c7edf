#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Bonuses::Common {

/// The weights with which a kill drops gold, silver or experience.
struct BonusChances {
    /// From a reader inside "BonusesData". What is missing keeps its value.
    void Read(const JsonPrefs& section) {
        minPlayersForSpawn = section.ValueInt("minPlayersForBonusesSpawn", minPlayersForSpawn);
        goldChance = section.ValueInt("goldChance", goldChance);
        goldChanceMin = section.ValueInt("goldChanceMin", goldChanceMin);
        silverChance = section.ValueInt("silverChance", silverChance);
        experienceChance = section.ValueInt("experienceChance", experienceChance);
    }

    int minPlayersForSpawn = 3;
    int goldChanceMin = 10;  // to which the weight of gold sinks for strong attackers
    int goldChance = 200;
    int silverChance = 500;
    int experienceChance = 600;
};

}  // namespace Novaru::Core::Bonuses::Common
