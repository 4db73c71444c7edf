#pragma once
#include "game/state/config/sections/rewards/BonusAmounts.h"
#include "game/state/config/sections/rewards/BonusChances.h"

/// What kills drop and what that is worth: the options' "BonusesData".
struct BonusRules {
    /// Reads the rules from a reader positioned inside the section.
    void Read(const JsonPrefs& section) {
        BonusChancesData.Read(section);
        BonusAmountsData = Novaru::Core::Bonuses::Common::BonusAmounts(section);
    }

    Novaru::Core::Bonuses::Common::BonusChances BonusChancesData;
    std::optional<Novaru::Core::Bonuses::Common::BonusAmounts> BonusAmountsData;
};
