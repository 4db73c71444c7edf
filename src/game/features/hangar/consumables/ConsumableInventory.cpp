#include "game/features/hangar/consumables/ConsumableInventory.h"

#include "game/features/hangar/consumables/ConsumableInventoryItem.h"

COMPONENT(ConsumableInventory, _inventoryItems);

bool ConsumableInventory::Add(int id, int position) {
    if (Holds(id)) return true;
    Slots& slots = *battleInventoryList;
    const auto slot = std::find(slots.begin() + std::clamp(position, 0, CAPACITY), slots.end(), EMPTY);
    if (slot == slots.end()) return false;
    *slot = id;
    OnSlotsChanged();
    return true;
}

void ConsumableInventory::Remove(int id) {
    std::ranges::replace(*battleInventoryList, id, EMPTY);
    OnSlotsChanged();
}

void ConsumableInventory::OnSlotsChanged() {
    SaveInventory(*_profileInfo);
    UpdateSlots();
}

void ConsumableInventory::UpdateSlots() {
    for (int slot = 0; slot < CAPACITY; ++slot) _inventoryItems.at(slot)->SetId(battleInventoryList->at(slot));
}
