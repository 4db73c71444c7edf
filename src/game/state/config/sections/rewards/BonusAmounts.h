#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/state/catalogue/bonuses/BonusType.h"

namespace Novaru::Core::Bonuses::Common {

/// The reward for a kill: the victim's armor over a divider that depends on the gap between the two units' groups.
class BonusAmounts {
public:
    /// The dividers for one difference between the groups.
    struct Divider {
        /// 1 for all but experience and silver.
        float GetValue(Enums::BonusType bonusType, bool forBot, bool instant) const;

        int experienceInstantPlayer = 1, experienceDropPlayer = 1;
        int experienceInstantBot = 1, experienceDropBot = 1;
        int silverPlayer = 1, silverBot = 1;
    };

    /// From a reader inside "BonusesData". Throws when a difference comes twice.
    explicit BonusAmounts(const JsonPrefs& section);

    /// The delta is the victim's group minus the attacker's. If it has no dividers, logs a warning and returns all 1.
    Divider GetDivider(int tankGroupDelta) const;
    float GetDividerValue(int tankGroupDelta, Enums::BonusType bonusType, bool forBot, bool instant) const {
        return GetDivider(tankGroupDelta).GetValue(bonusType, forBot, instant);
    }

    /// Silver is scaled by a random factor between these.
    float minRandomCoefficient, maxRandomCoefficient;

private:
    std::map<int, Divider> _dividers;
};

}  // namespace Novaru::Core::Bonuses::Common
