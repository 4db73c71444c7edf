/*
 * Turns the section into a table from group difference to a row of dividers. GetDivider picks the
 * row, and Divider::GetValue picks the number in it by bonus type, receiver and way of giving.
 * Fallbacks are 1, which leaves an amount undivided.
 */
#include "game/state/config/sections/rewards/BonusAmounts.h"

namespace Novaru::Core::Bonuses::Common {

BonusAmounts::BonusAmounts(const JsonPrefs& section)
    : minRandomCoefficient(section.ValueFloat("silverRandCoeffMin", 1)),
      maxRandomCoefficient(section.ValueFloat("silverRandCoeffMax", 1)) {
    for (const engine::Json& element : section.ValueObjectList("amountDividers").Items()) {
        const JsonPrefs entry(element);
        // The sign matters: a victim of group 3 and an attacker of group 5 give -2, a different
        // row from 2.
        const int delta = entry.ValueInt("tankGroupDelta");
        const Divider divider{.experienceInstantPlayer = entry.ValueInt("expInstantPlayer", 1),
                              .experienceDropPlayer = entry.ValueInt("expDropPlayer", 1),
                              .experienceInstantBot = entry.ValueInt("expInstantBot", 1),
                              .experienceDropBot = entry.ValueInt("expDropBot", 1),
                              .silverPlayer = entry.ValueInt("silverPlayer", 1),
                              .silverBot = entry.ValueInt("silverBot", 1)};
        // emplace does not overwrite an existing row, so its false result reveals the duplicate.
        if (!_dividers.emplace(delta, divider).second)
            throw std::invalid_argument(fmt::format("amountDividers: the tankGroupDelta {} comes twice", delta));
    }
}

BonusAmounts::Divider BonusAmounts::GetDivider(int tankGroupDelta) const {
    // Only an exact match counts: with rows for 0 and 1, a delta of 2 gets no neighbour's row.
    if (const auto found = _dividers.find(tankGroupDelta); found != _dividers.end()) return found->second;
    engine::LogWarning("Suitable divider for tankGroupDelta = {0} not found! Using 1.", tankGroupDelta);
    return {};
}

float BonusAmounts::Divider::GetValue(Enums::BonusType bonusType, bool forBot, bool instant) const {
    // Silver has one divider per receiver, so instant plays no part here.
    if (bonusType == Enums::BonusType::Silver) return float(forBot ? silverBot : silverPlayer);
    if (bonusType != Enums::BonusType::Experience) return 1;
    if (instant) return float(forBot ? experienceInstantBot : experienceInstantPlayer);
    return float(forBot ? experienceDropBot : experienceDropPlayer);
}

}  // namespace Novaru::Core::Bonuses::Common
