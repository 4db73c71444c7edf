/*
 * Keeps the consumables of the main unit, built from the battle inventory when the unit is
 * created. UseConsumable finds one by id and lets it decide whether it can be used. Each respawn
 * clears the item cells from the panel and tells every consumable, while the consumables
 * themselves stay in the map.
 */
#include "game/features/battle/units/effects/UnitConsumables.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/effects/IEPanel.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using Novaru::Core::Analysis::Log;

COMPONENT(UnitConsumables);

void UnitConsumables::OnUnitCreated() {
    // The inventory is dereferenced here, so it must exist before the main unit is created.
    if (Unit().IsMain()) InitConsumables(*BattleController::battleInventory);
}

void UnitConsumables::OnRespawned(bool) {
    if (!Unit().IsMain()) return;
    RemoveAllItems();
    RespawnCooldownConsumables();
}

void UnitConsumables::InitConsumables(const engine::OrderedMap<int, int>& inventory) {
    const BattleConsumable::Services services{*_client, *_objects, *_battleServer};
    for (const auto& [id, amount] : inventory) {
        const ConsumableInfo* info = GameData::Instance->consumableInfos.Find(id);
        // The map owns the consumables. Filling an id again destroys the former one, and pointers
        // got from GetConsumable with it.
        if (info) _consumables[id] = std::make_unique<BattleConsumable>(Unit(), *info, services);
        else Log::Error(this, fmt::format("The catalogue has no consumable {}", id));
    }
}

BattleConsumable* UnitConsumables::GetConsumable(int id) const {
    const auto found = _consumables.find(id);
    return found == _consumables.end() ? nullptr : found->second.get();
}

bool UnitConsumables::UseConsumable(int id) {
    BattleConsumable* consumable = GetConsumable(id);
    // Use comes last, so it is not called for a unit that is dead or unavailable.
    return Unit().IsAlive() && Unit().IsAvailable() && consumable && consumable->Use();
}

void UnitConsumables::RespawnCooldownConsumables() {
    for (const auto& [id, consumable] : _consumables) consumable->RespawnCooldown();
}

void UnitConsumables::RemoveAllItems() { IEPanel::Instance->RemoveAllItemsCells(); }
