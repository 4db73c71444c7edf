#pragma once
#include "engine/Engine.h"

/// The hangar's catalogue of one kind of shop item.
template <class TShopItem> class ShopItemPool : public engine::Component {
public:
    static inline engine::Ref<ShopItemPool> Instance;
    /// The item of the running pool; none also while there is no pool.
    static std::shared_ptr<TShopItem> Find(int id) { return Instance ? Instance->GetItemById(id) : nullptr; }

    /// None for an id that no item has.
    virtual std::shared_ptr<TShopItem> GetItemById(int id) = 0;
};
