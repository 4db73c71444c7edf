#include "game/features/battle/units/effects/UnitConsumables.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/IEPanel.h"
#include "game/features/battle/units/VehicleController.h"

COMPONENT(UnitConsumables);

void UnitConsumables::OnUnitCreated() {
    if (Unit().IsMain()) InitConsumables(*BattleController::battleInventory);
}

void UnitConsumables::OnRespawned(bool) {
    if (!Unit().IsMain()) return;
    RemoveAllItems();
    RespawnCooldownConsumables();
}

void UnitConsumables::InitConsumables(const engine::OrderedMap<int, int>& inventory) {
    if (!_factory) return;
    for (const auto& [id, amount] : inventory) _consumables[id] = _factory->Create(Unit(), id);
}

BattleConsumable* UnitConsumables::GetConsumable(int id) const {
    const auto found = _consumables.find(id);
    return found == _consumables.end() ? nullptr : found->second.get();
}

bool UnitConsumables::UseConsumable(int id) {
    BattleConsumable* consumable = GetConsumable(id);
    return Unit().IsAlive() && Unit().IsAvailable() && consumable && consumable->Use();
}

void UnitConsumables::RespawnCooldownConsumables() {
    for (const auto& [id, consumable] : _consumables) consumable->StartRespawnCooldown();
}

void UnitConsumables::RemoveAllItems() {
    if (IEPanel::Instance) IEPanel::Instance->RemoveAllItemsCells();
}
