#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/items/IShopItemData.h"
#include "game/ui/pages/PageContent.h"

namespace BankKits::BaseKit {
class BaseKitModel;
}
class Checkout;
class GameData;
class ProfileInfo;
class ShopItemCell;
namespace ui {
class ScrollArea;
class Toggle;
}  // namespace ui

/// The base of a shop that shows its goods as a row of cells. Derive from ShopOf, which adds the table of cells.
class ShopPage : public PageContent {
public:
    using Item = std::shared_ptr<Novaru::Core::Shops::IShopItemData>;
    using ItemList = std::vector<Item>;

    /// Shows a mark at the button of each shop in which something has just become available.
    static void CheckRecentlyUnblockedItems();

    virtual std::string_view GuiPageName() const = 0;
    bool IsInShop() const;
    ui::ScrollArea& ScrollableArea() const { return *_scrollableArea; }
    /// Called when the player taps the item's cell.
    virtual void OnCellSelected(int itemId) = 0;

protected:
    using Sound = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

    /// What the shop sells, in the row's order.
    virtual ItemList ShopItems() const = 0;
    /// The kinds of item that count for the scales of the bars.
    virtual Shop::ItemType ComparingMode() const { return Shop::ItemType::All; }
    /// Builds the row anew.
    virtual void FillPanel() = 0;
    /// Fills the row and recomputes the scales of the bars.
    void OnOpened() override;
    /// The base kit on sale that holds the item, or null.
    virtual std::shared_ptr<BankKits::BaseKit::BaseKitModel> BaseKitOf(int /*itemId*/) const { return nullptr; }
    /// An item of a base kit gets the kit's cell, in a shop that has one.
    virtual const engine::Template& CellPrefabFor(const Item& item) const;

    static void LogDuplicateIds(const ItemList& items);
    /// Whether a hidden or special item is owned by the current unit; any other item is always listed.
    static bool IsListed(const Novaru::Core::Shops::IShopItemData& item);
    void ClearRow();
    /// Makes a cell at the end of the row; its `Set` is left to the caller.
    ShopItemCell& AddCell(const engine::Template& model);
    /// Adds a quarter of the screen's width behind the last cell.
    void ExtendRow();
    /// Switches the cell on and scrolls to it. Returns whether the selection has changed, so that the caller can play a
    /// sound.
    bool SelectToggle(ui::Toggle& control, bool immediately);
    void Play(Sound sound);

    void OnWake() override;
    void OnFrame() override;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Checkout> _checkout;

private:
    void ActiveArrowsOfUnblockedItems();
    float GetScrollPosition(const ui::Toggle& control) const;

    static inline engine::PerRun<std::vector<engine::Ref<ShopPage>>> _shops;
    engine::Template _shopItemCellPrefab, _kitItemCellPrefab;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::OptionalRef<engine::SceneObject> _sprRecentlyUnblockedArrow;
    engine::Ref<ui::Toggle> _prevActiveToggleControl;
    float _scrollPosition = -1;  // the pending command for GUIController::ScrollPanel
};
