/*
 * Equips a bot with the consumables that his settings know and tries them when something calls for
 * it. A pick-up tries a landmine, a change of the bot's health tries the first aid, and a periodic
 * task tries grenades. The drones share canUseDrone, so a successful use of one holds back the
 * others too.
 */
#include "game/features/battle/bots/PeriodicTask.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/consumables/BotDrone.h"
#include "game/features/battle/bots/consumables/BotFirstAid.h"
#include "game/features/battle/bots/consumables/BotGrenade.h"
#include "game/features/battle/bots/consumables/BotLandmine.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/events/EventPayloads.h"
#include "game/state/project/GameIdentity.h"

namespace Bots {

namespace {
constexpr float GRENADE_TRY_SECONDS = 1;

/// Null if the bot's kind has no settings for it.
template <class Consumable, class Settings> std::unique_ptr<IBotConsumable> Create(BotAI& brain) {
    return brain.BotSettings().GetSettings<Settings>() ? std::make_unique<Consumable>(brain) : nullptr;
}

// A missing consumable counts as not used, so callers need no null check of their own, and they
// change their flags only after a real use.
bool TryUse(const std::unique_ptr<IBotConsumable>& consumable) {
    return consumable && consumable->CanUse() && consumable->TryUse();
}
}  // namespace

/// Only Vantorra's bots carry any.
void BotAI::SetupConsumables(BotBehaviours kind) {
    if (kind == BotBehaviours::Tutorial || !GameIdentity::IsGame(GameIdentity::Game::Vantorra) ||
        !slaveController->IsBot())
        return;
    _grenadeThrow = Create<BotGrenade, BotGrenadeSettings>(*this);
    // The task exists only together with the grenade, so a bot without grenade settings has
    // nothing to try.
    if (_grenadeThrow) _useGrenadeTask = std::make_unique<PeriodicTask>([this] { UseGrenade(); }, GRENADE_TRY_SECONDS);
    _landminePlant = Create<BotLandmine, BotLandmineSettings>(*this);
    _firstAidBigUsage = Create<BotFirstAidBig, BotMedkitSettings>(*this);
    _drone = Create<BotDrone, BotDroneSettings>(*this);
    _turretDrone = Create<BotTurretDrone, BotTurretDroneSettings>(*this);
    _explosiveDrone = Create<BotExplosiveDrone, BotExplosiveDroneSettings>(*this);
}

void BotAI::OnItemTaken(const PickUpEvent& taking) {
    if (!IsMe(taking.playerId)) return;
    _bonusPickUpHappen.Raise();
    TryUse(_landminePlant);
}

void BotAI::OnReloadComplete(int playerId) {
    if (IsMe(playerId)) _reloadCompleteHappen.Raise();
}

void BotAI::OnArmorChanged(const HealthEvent& health) {
    if (IsMe(health.playerId)) TryUse(_firstAidBigUsage);
}

void BotAI::UseGrenade() {
    // Here a true flag permits the throw. A successful throw clears it, while a failed one leaves
    // it set for the next try.
    if (_isReloadingThrow && TryUse(_grenadeThrow)) _isReloadingThrow = false;
}

void BotAI::UseDrone() {
    if (canUseDrone && TryUse(_drone)) canUseDrone = false;
}

void BotAI::UseTurretDrone() {
    if (canUseDrone && TryUse(_turretDrone)) canUseDrone = false;
}

void BotAI::UseExplosiveDrone() {
    // Either flag is enough: with canUseDrone false and _isReloadingThrow true the drone is still
    // tried, and only with both false is it not.
    if (!(canUseDrone || _isReloadingThrow) || !TryUse(_explosiveDrone)) return;
    canUseDrone = false;
    _isReloadingThrow = true;
}

}  // namespace Bots
