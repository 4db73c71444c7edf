#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/items/IShopItemData.h"

class LabelLocalizationAgent;
class PriceRenderer;
class SaleSticker;
class ShopPage;
namespace ui {
class Sprite;
class Toggle;
}  // namespace ui

/// The card of one item in a shop's row: its picture, its name, and its price or state.
class ShopItemCell : public engine::Component {
public:
    using Item = std::shared_ptr<Novaru::Core::Shops::IShopItemData>;
    static constexpr float CELL_SPACING = 2;

    /// Makes the next cell the first of its row.
    static void ResetCellOffset() { _cellOffsetX = CELL_SPACING; }

    /// Binds the cell to an item of the shop, names it like "btnVehicle_12", and places it at the end of the row.
    virtual void Set(ShopPage& shop, Item shopItem);
    /// Null without an item; throws if the item is of another type.
    template <class T> T* GetItem() const { return _shopItem ? &dynamic_cast<T&>(*_shopItem) : nullptr; }
    ui::Toggle& Toggle() const { return *_toggle; }
    /// Shows this price in place of the item's own, with a sticker for the discount; none ends the sale.
    void SetSale(std::optional<Novaru::Core::Prices::Common::Price> price, int percent);
    /// Removes the mark of a recently unblocked item, once the player has looked at it. A locked item keeps its mark.
    void DisableItemAttentionArrow();

protected:
    /// What the cell's last line says in place of a price.
    struct State {
        std::string_view key, icon, color;
    };

    virtual std::string_view ButtonNamePrefix() const = 0;
    /// The description is a key of the language files.
    virtual void SetDescriptionLabels(const std::string& description);
    /// Shows all that can change while the cell exists. The base shows the lock, the marks and the price.
    virtual void Refresh();
    void ShowState(const State& state, std::string parameter = {});
    /// Whether the player's level keeps him from the item.
    virtual bool IsLocked() const { return _shopItem->LockCondition(); }
    /// Shows the first condition that the player does not meet, the level or VIP, or else this price.
    void ShowTerms(std::optional<Novaru::Core::Prices::Common::Price> price);

    void OnEnabled() override;

    Item _shopItem;
    engine::Ref<ui::Sprite> _sprImage;

private:
    void SetScrollableArea(ShopPage& shop);
    void OnLevelChanged();
    void OnClick();

    static inline float _cellOffsetX = CELL_SPACING;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ShopPage> _relatedShopWindow;
    engine::Ref<ui::Toggle> _toggle;
    engine::Ref<LabelLocalizationAgent> _descriptionLabel, _lblState;
    engine::Ref<ui::Sprite> _sprState;
    engine::Ref<PriceRenderer> _price;
    engine::Ref<SaleSticker> _saleSticker;
    std::optional<Novaru::Core::Prices::Common::Price> _salePrice;
    engine::Ref<engine::SceneObject> _icoVipObject, _unblockedItemAttention;
};
