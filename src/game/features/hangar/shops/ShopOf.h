#pragma once
#include "game/features/hangar/shops/ShopPage.h"
#include "game/features/hangar/shops/cells/ShopItemCell.h"

/// A shop with its table of cells. Shops of one cell type share the table: it contains the cells of the shop that was
/// filled last. A shop supplies GuiPageName, ShopItems and OnCellSelected, and registers `COMPONENT(ShopOf<ItsCell>)`.
template <class TShopItemCell> class ShopOf : public ShopPage {
public:
    using Cells = engine::OrderedMap<int, engine::Ref<TShopItemCell>>;

    /// The cells by their items' ids, in the row's order. Empty outside the hangar.
    static Cells& Selectors() { return *_selectors; }
    static TShopItemCell* FindCell(int itemId) {
        const auto* cell = Selectors().Find(itemId);
        return cell ? cell->Get() : nullptr;
    }

protected:
    void FillPanel() override {
        const ItemList items = ShopItems();
        LogDuplicateIds(items);
        ClearCells();
        for (const Item& item : items)
            if (IsListed(*item)) Selectors().Set(item->Id(), &MakeCell(item));
        ExtendRow();
    }

    void ClearCells() {
        Selectors().clear();
        ClearRow();
    }

    /// Adds a cell for the item to the row, but not to the table. If the cell cannot show the item, none is left.
    TShopItemCell& MakeCell(const Item& item) {
        ShopItemCell& cell = AddCell(CellPrefabFor(item));
        try {
            cell.Set(*this, item);
            return dynamic_cast<TShopItemCell&>(cell);
        } catch (const std::exception&) {
            cell.Owner().DestroyNow();
            throw;
        }
    }

    void OnDestroyed() override { Selectors().clear(); }

private:
    static inline engine::PerRun<Cells> _selectors;
};
