#pragma once
#include "engine/Engine.h"

/// The hangar's catalogue of one kind of shop item.
template <class TShopItem> class ShopItemPool : public engine::Component {
public:
    using ItemList = std::vector<std::shared_ptr<TShopItem>>;

    /// None outside the hangar.
    static inline engine::Ref<ShopItemPool> Instance;
    /// The items of the running pool, or those of the last hangar: a battle takes its paint and its bots from them.
    static const ItemList& Known() { return Instance ? Instance->Items() : *_lastItems; }
    /// The known item of this id, or null.
    static std::shared_ptr<TShopItem> Find(int id) { return FindIn(Known(), id); }

    /// The pool's items, built on first use and then cached.
    const ItemList& Items() {
        if (!_items) _items = *_lastItems = GetItems();
        return *_items;
    }
    /// The same, built by GetItems_Async.
    engine::Task<ItemList> Items_Async() {
        if (!_items) _items = *_lastItems = co_await GetItems_Async();
        co_return *_items;
    }
    /// None for an id that no item has.
    std::shared_ptr<TShopItem> GetItemById(int id) { return FindIn(Items(), id); }

protected:
    void OnWake() override { Instance = this; }
    virtual ItemList GetItems() = 0;
    /// Overridden by pools whose items take long to build, to spread the work over several frames.
    virtual engine::Task<ItemList> GetItems_Async() { co_return GetItems(); }

private:
    static std::shared_ptr<TShopItem> FindIn(const ItemList& items, int id) {
        const auto found = std::ranges::find(items, id, &TShopItem::Id);
        return found == items.end() ? nullptr : *found;
    }

    static inline engine::PerRun<ItemList> _lastItems;
    std::optional<ItemList> _items;
};
