#pragma once

/// How many of one consumable a player has.
struct ConsumableInventoryCell {
    int consumableId = 0;
    int amount = 0;
};
