/*
 * Reads the bonus spawn settings from a section, handing each field's present value over as the
 * fallback, so that an absent key keeps what was there before.
 */
#include "game/config/sections/rewards/BonusChances.h"

namespace Novaru::Core::Bonuses::Common {

void BonusChances::Read(const JsonPrefs& section) {
    minPlayersForSpawn = section.ValueInt("minPlayersForBonusesSpawn", minPlayersForSpawn);
    goldChanceMin = section.ValueInt("goldChanceMin", goldChanceMin);
    goldChance = section.ValueInt("goldChance", goldChance);
    silverChance = section.ValueInt("silverChance", silverChance);
    experienceChance = section.ValueInt("experienceChance", experienceChance);
}

}  // namespace Novaru::Core::Bonuses::Common
