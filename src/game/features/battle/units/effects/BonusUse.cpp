/*
 * Hands a granted pick-up to the unit that took it, acting only on the client that owns the unit.
 * TakeBonus picks the method for the kind and then shows the bonus unless the unit is a bot.
 * Silver and gold reach StaticContainer only for the main unit, while experience and health also
 * work for bots.
 */
#include "game/features/battle/units/effects/BonusUse.h"

#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/Notifier.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using Novaru::Core::Enums::BonusType;

COMPONENT(IBonuseUseAbility);
COMPONENT(FullBonusUse);

void FullBonusUse::TakeBonus(BonusType type, int amount) {
    if (!Unit().IsMine()) return;
    switch (type) {
        case BonusType::Silver: TakeSilverBonus(amount); break;
        case BonusType::Gold:
        case BonusType::GoldRush: TakeGoldBonus(amount); break;
        case BonusType::Experience: TakeExperienceBonus(amount); break;
        case BonusType::Health: TakeHealthBonus(); break;
        // Kinds without a case change nothing here, but the notice below still appears for them.
        default: break;
    }
    if (!Unit().IsBot()) Notifier::ShowBonus(type, amount);
}

void FullBonusUse::TakeExperienceBonus(int amount) {
    if (!Unit().IsMine()) return;
    // The score goes to any owned unit, bots included, but only the main unit's gain is announced
    // as ExperienceAcquired.
    ScoreCounter::ScoreInto(Unit(), float(amount));
    if (Unit().IsMain()) Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_F(float(amount)));
}

void FullBonusUse::TakeGoldBonus(int amount) {
    if (Unit().IsMain()) StaticContainer::TakeGoldBonus(amount);
}

void FullBonusUse::TakeSilverBonus(int amount) {
    if (Unit().IsMain()) StaticContainer::TakeSilverBonus(amount);
}

void FullBonusUse::TakeHealthBonus() {
    VehicleController& unit = Unit();
    // The master's grant may arrive after a deadly hit.
    if (!unit.IsMine() || unit.IsDead()) return;
    // The armor is filled before the event and the property, since both read it back from the
    // unit.
    unit.SetArmor(unit.MaxArmor());
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), unit.Armor()));
    unit.SetCustomProperties(VehicleController::StatisticKey::Health, unit.Armor());
}
