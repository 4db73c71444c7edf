/*
 * Answers bonus calls with empty methods, so a caller need not ask first whether the unit may use
 * them; amounts are dropped.
 */
#include "game/features/battle/units/effects/BonusUse.h"

/// For a unit to which pick-ups give nothing.
class CantUseBonus : public IBonuseUseAbility {
public:
    void TakeExperienceBonus(int) override {}
    void TakeGoldBonus(int) override {}
    void TakeSilverBonus(int) override {}
    void TakeHealthBonus() override {}
    void TakeFuelBonus() override {}
    void TakeBonus(Novaru::Core::Enums::BonusType, int) override {}
};
COMPONENT(CantUseBonus);
