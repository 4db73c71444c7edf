/*
 * Heals a wounded bot by applying a bonus effect to his soldier. IsDue() asks for clearance, life,
 * low armor and a known effect; Use() spends the clearance, and the next respawn gives it back.
 * The big kit runs the same steps with its own code and threshold, then announces the use.
 */
#include "game/features/battle/bots/consumables/BotFirstAid.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/config/GameData.h"

namespace Bots {

BotFirstAid::BotFirstAid(Bots::BotAI& brain) : BotConsumable(brain, MAX_USAGE_COUNT) {
    brain.Inventory().OnRespawnSubscribe(engine::On<&BotFirstAid::OnRespawn>(this));
}

BotFirstAid::BotFirstAid(Bots::BotAI& brain, const BaseBotConsumableSettings* settings, int code)
    : BotConsumable(brain, settings), _code(code) {
    brain.Inventory().OnRespawnSubscribe(engine::On<&BotFirstAid::OnRespawn>(this));
}

bool BotFirstAid::IsDue() const {
    const VehicleController& bot = BotAI().SlaveController();
    // The comparison is strict: with a share of .5 and a maximum of 200, armor 99 is due and 100
    // is not. The contains() check also keeps at() in Use() from throwing.
    return _deathClearance && bot.IsAlive() && float(bot.Armor()) < _healthPart * float(bot.MaxArmor()) &&
           GameData::Instance->consumables.BotBonusEffects.contains(_code);
}

/// The kit is marked as used before it heals, since the change of armor makes the brain try it again.
void BotFirstAid::Use() {
    _deathClearance = false;
    BotAI().SlaveController().Part<UnitEffects>().ApplyEffect(
        GameData::Instance->consumables.BotBonusEffects.at(_code));
}

BotFirstAidBig::BotFirstAidBig(Bots::BotAI& brain)
    : BotFirstAid(brain, brain.BotSettings().GetSettings<BotMedkitSettings>(), CODE) {
    // The settings must exist here; BotInventory creates the kit only when they do.
    _healthPart = brain.BotSettings().GetSettings<BotMedkitSettings>()->PartOfHpRemainToActvite();
}

void BotFirstAidBig::Use() {
    BotFirstAid::Use();
    // CODE is 3 here, as this class hides the base's 2.
    if (const VehicleController& bot = BotAI().SlaveController(); bot.IsMine())
        Dispatcher::Send(EventId::BotConsumableUsed, EventInfo_II(bot.PlayerId(), CODE),
                         Dispatcher::EventTargetType::ToAll);
}

}  // namespace Bots
