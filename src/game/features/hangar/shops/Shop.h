#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/items/IShopSelection.h"

/// What all shops of the hangar share: the unit that they sell for, and its crew.
class Shop : public engine::Component, public IShopSelection {
public:
    /// The kinds of item that can change a unit's parameters, as flags.
    NAMED_ENUM_MEMBER(ItemType, int, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, Crew = 16, All = 31)
    friend constexpr ItemType operator|(ItemType first, ItemType second) { return ItemType(int(first) | int(second)); }

    static inline engine::Ref<Shop> Instance;

    /// Shows an arrow at each shop in which something has just become available.
    virtual void CheckRecentlyUnblockedItems() = 0;

protected:
    void OnWake() override {
        Instance = this;
        IShopSelection::Current = this;
    }
};
