#pragma once
#include "game/state/profile/BattleInventory.h"

class ConsumableInventoryItem;

/// The three battle slots on the consumables page. Every change is stored at once.
class ConsumableInventory : public engine::Component, public BattleInventory {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<ConsumableInventory> Instance;

    /// Puts a consumable into the first empty slot from `position` on. Returns whether it is in a slot now.
    bool Add(int id, int position = 0);
    void Remove(int id);
    /// Shows each slot's consumable and count anew.
    void UpdateSlots();

protected:
    void OnInjected() override { Instance = this; }
    void OnEnabled() override { UpdateSlots(); }

private:
    void OnSlotsChanged();

    engine::Inject<ProfileInfo> _profileInfo;
    std::vector<engine::Ref<ConsumableInventoryItem>> _inventoryItems;
};
