/*
 * Lets a bot set down a drone through the SoldierThrow part of his soldier. One flag decides it: a
 * respawn raises it, IsDue() reads it and Use() lowers it, so nothing is due before the first
 * respawn has been reported. The turret and explosive drones reuse this path and change the
 * settings, the consumable id or the moments that raise the flag.
 */
#include "game/features/battle/bots/consumables/BotDrone.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/units/soldier/SoldierThrow.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/config/GameData.h"

namespace Bots {

BotDrone::BotDrone(Bots::BotAI& brain) : BotDrone(brain, brain.BotSettings().GetSettings<BotDroneSettings>()) {}

BotDrone::BotDrone(Bots::BotAI& brain, const BotDroneSettings* settings)
    : BotConsumable(brain, settings), _botDroneSettings(settings) {
    brain.Inventory().OnRespawnSubscribe(engine::On<&BotDrone::MakeReady>(this));
}

int BotDrone::ConsumableId() const { return _botDroneSettings->ConsumableID(); }

void BotDrone::Use() {
    _readyToPlant = false;
    BotAI().SlaveController().Part<SoldierThrow>().BotDroneHandler(_botDroneSettings->NameOfDrone(), ConsumableId());
}

BotTurretDrone::BotTurretDrone(Bots::BotAI& brain)
    : BotDrone(brain, brain.BotSettings().GetSettings<BotTurretDroneSettings>()) {}

int BotTurretDrone::ConsumableId() const {
    return GameData::Instance->consumables.MiscBattleItemID.at(ConsumableCatalog::MiscGameItem::Turret);
}

BotExplosiveDrone::BotExplosiveDrone(Bots::BotAI& brain)
    : BotDrone(brain, brain.BotSettings().GetSettings<BotExplosiveDroneSettings>()) {
    // This adds to the respawn hook of the base constructor, so a reload within the same life
    // makes him ready again.
    brain.Inventory().OnReloadCompleteSubscribe(engine::On<&BotExplosiveDrone::MakeReady>(this));
}

}  // namespace Bots
