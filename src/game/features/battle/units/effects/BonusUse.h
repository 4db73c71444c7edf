#pragma once

#include "game/features/battle/units/UnitPart.h"
#include "game/state/catalogue/bonuses/BonusType.h"

/// How a unit takes a pick-up that the master has granted it.
class IBonuseUseAbility : public UnitPart {
public:
    virtual void TakeExperienceBonus(int amount) = 0;
    virtual void TakeGoldBonus(int amount) = 0;
    virtual void TakeSilverBonus(int amount) = 0;
    virtual void TakeHealthBonus() = 0;
    virtual void TakeFuelBonus() = 0;
    virtual void TakeBonus(Novaru::Core::Enums::BonusType type, int amount) = 0;
};

/// Takes every kind, on the unit's owner.
class FullBonusUse : public IBonuseUseAbility {
public:
    void TakeExperienceBonus(int amount) override;
    void TakeGoldBonus(int amount) override;
    void TakeSilverBonus(int amount) override;
    void TakeHealthBonus() override;
    /// The game server credits the fuel.
    void TakeFuelBonus() override {}
    void TakeBonus(Novaru::Core::Enums::BonusType type, int amount) override;
};
