/*
 * Creates the consumables that a bot's settings provide and decides when they are tried. Respawns,
 * pick-ups and reloads go out to the subscribed consumables, which change their own flags; a
 * pick-up or a change of armor also tries a use at once. Grenades are tried by a periodic task
 * from Update(), drones when a caller asks, and both also need a flag that is kept here.
 */
#include "game/features/battle/bots/consumables/BotInventory.h"

#include "game/features/battle/bots/PeriodicTask.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/consumables/BotDrone.h"
#include "game/features/battle/bots/consumables/BotFirstAid.h"
#include "game/features/battle/bots/consumables/BotGrenade.h"
#include "game/features/battle/bots/consumables/BotLandmine.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/state/project/GameIdentity.h"

namespace Bots {

namespace {
constexpr float GRENADE_TRY_SECONDS = 1;

/// Null if the bot's kind has no settings for it.
template <class Consumable, class Settings> std::unique_ptr<BotConsumable> Create(BotAI& brain) {
    return brain.BotSettings().GetSettings<Settings>() ? std::make_unique<Consumable>(brain) : nullptr;
}

bool TryUse(const std::unique_ptr<BotConsumable>& consumable) {
    return consumable && consumable->CanUse() && consumable->TryUse();
}
}  // namespace

BotInventory::BotInventory(BotAI& brain) : _brain(brain) {}

// The header only declares the task and consumable types, and unique_ptr needs the complete types
// to destroy them, so the destructor is defined here.
BotInventory::~BotInventory() = default;

void BotInventory::SetupConsumables(Novaru::Core::Enums::BotBehaviours kind) {
    // After this early return the pointers stay null, and TryUse() passes over null, so later
    // tries do nothing.
    if (kind == BotAI::BotBehaviours::Tutorial || !GameIdentity::IsGame(GameIdentity::Game::Vantorra) ||
        !_brain.SlaveController().IsBot())
        return;
    _grenadeThrow = Create<BotGrenade, BotGrenadeSettings>(_brain);
    if (_grenadeThrow) _useGrenadeTask = std::make_unique<PeriodicTask>([this] { UseGrenade(); }, GRENADE_TRY_SECONDS);
    _landminePlant = Create<BotLandmine, BotLandmineSettings>(_brain);
    _firstAidBigUsage = Create<BotFirstAidBig, BotMedkitSettings>(_brain);
    _drone = Create<BotDrone, BotDroneSettings>(_brain);
    _turretDrone = Create<BotTurretDrone, BotTurretDroneSettings>(_brain);
    _explosiveDrone = Create<BotExplosiveDrone, BotExplosiveDroneSettings>(_brain);
}

void BotInventory::OnItemTaken() {
    // The event comes first: the landmine becomes ready in its handler, and the try below would
    // otherwise find it not due.
    _bonusPickUpHappen.Raise();
    TryUse(_landminePlant);
}

void BotInventory::OnReloadComplete() {
    _isReloadingThrow = true;
    _reloadCompleteHappen.Raise();
}

void BotInventory::OnArmorChanged() { TryUse(_firstAidBigUsage); }

void BotInventory::Unsubscribe() {
    _respawnHappen.Clear();
    _bonusPickUpHappen.Clear();
    _reloadCompleteHappen.Clear();
}

void BotInventory::Update() {
    if (_useGrenadeTask) _useGrenadeTask->TryExecute();
}

void BotInventory::UseGrenade() {
    // A failed try leaves the flag up, so the task can try again the next time without another
    // reload.
    if (_isReloadingThrow && TryUse(_grenadeThrow)) _isReloadingThrow = false;
}

void BotInventory::UseDrone() {
    // The turret drone shares this flag: once either is set down, the other has to wait until
    // canUseDrone is set again. A failed try does not spend it.
    if (canUseDrone && TryUse(_drone)) canUseDrone = false;
}

void BotInventory::UseTurretDrone() {
    if (canUseDrone && TryUse(_turretDrone)) canUseDrone = false;
}

void BotInventory::UseExplosiveDrone() {
    if (!(canUseDrone || _isReloadingThrow) || !TryUse(_explosiveDrone)) return;
    canUseDrone = false;
    _isReloadingThrow = true;
}

}  // namespace Bots
