#pragma once
#include "engine/Engine.h"

/// The hangar's catalogue of one kind of shop item.
template <class TShopItem> class ShopItemPool : public engine::Component {
public:
    using ItemList = std::vector<std::shared_ptr<TShopItem>>;

    static inline engine::Ref<ShopItemPool> Instance;
    /// The item of the running pool; none also while there is no pool.
    static std::shared_ptr<TShopItem> Find(int id) { return Instance ? Instance->GetItemById(id) : nullptr; }

    /// The pool's items, built on first use and then cached.
    const ItemList& Items() {
        if (!_items) _items = GetItems();
        return *_items;
    }
    /// None for an id that no item has.
    std::shared_ptr<TShopItem> GetItemById(int id) {
        const auto found = std::ranges::find(Items(), id, &TShopItem::Id);
        return found == Items().end() ? nullptr : *found;
    }

protected:
    void OnWake() override { Instance = this; }
    virtual ItemList GetItems() = 0;

private:
    std::optional<ItemList> _items;
};
