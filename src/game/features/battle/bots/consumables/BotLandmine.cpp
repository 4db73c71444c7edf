/*
 * Creates a landmine at the bot's own position after a pick-up. The pick-up hook copies the
 * clearance into the ready flag, IsDue() needs both, and Use() spends the clearance, so later
 * pick-ups arm nothing until a respawn.
 */
#include "game/features/battle/bots/consumables/BotLandmine.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/config/GameData.h"

namespace Bots {

BotLandmine::BotLandmine(Bots::BotAI& brain)
    : BotConsumable(brain, brain.BotSettings().GetSettings<BotLandmineSettings>()) {
    brain.Inventory().OnRespawnSubscribe(engine::On<&BotLandmine::OnRespawn>(this));
    brain.Inventory().OnBonusPickupSubscribe(engine::On<&BotLandmine::OnBonusPickup>(this));
}

void BotLandmine::OnRespawn() {
    _deathClearance = true;
    // A mine that was armed but not laid in the last life is dropped; he has to take another
    // pick-up first.
    _readyToPlant = false;
}

void BotLandmine::Use() {
    _deathClearance = false;
    const VehicleController& bot = BotAI().SlaveController();
    BattleItem::Create(BotAI().Objects(), "Landmine", bot,
                       GameData::Instance->consumables.MiscBattleItemID.at(ConsumableCatalog::MiscGameItem::Landmine),
                       bot.Body()->WorldPosition());
}

}  // namespace Bots
