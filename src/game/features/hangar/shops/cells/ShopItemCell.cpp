/*
 * Keeps one card of a shop's row in step with its item, its sale and the player's level. Set binds
 * the item and places the cell; Refresh redraws what can change, and runs again on enabling, on a
 * new level and on a changed sale price. ShowTerms chooses between the level, the VIP condition
 * and the price. Cells are placed through a static offset that all rows share, so ResetCellOffset
 * must be called before a new row is filled.
 */
#include "game/features/hangar/shops/cells/ShopItemCell.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/shops/ShopPage.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

COMPONENT(ShopItemCell, _toggle, _sprImage, _descriptionLabel, _lblState, _sprState, _price, _icoVipObject,
          _unblockedItemAttention, _saleSticker, OnClick);

namespace {
constexpr float LOCKED_ALPHA = .3f;
}

void ShopItemCell::Set(ShopPage& shop, Item shopItem) {
    // Stored first, since the name, the labels and Refresh below read it.
    _shopItem = std::move(shopItem);
    _relatedShopWindow = &shop;
    SetScrollableArea(shop);
    _toggle->Owner().SetName(fmt::format("{0}_{1}", ButtonNamePrefix(), _shopItem->Id()));
    SetDescriptionLabels(_shopItem->Description());
    // A cell that is not working yet is refreshed by OnEnabled instead.
    if (IsWorking()) Refresh();
}

void ShopItemCell::OnEnabled() {
    WhileEnabled(_messageBrokerGlobal->Receive<Novaru::Global::Messages::PlayerLevelChangedMessage>().Subscribe(
        engine::On<&ShopItemCell::OnLevelChanged>(this)));
    // Catches up on a level change that came while the cell was disabled.
    OnLevelChanged();
}

void ShopItemCell::OnLevelChanged() {
    // The cell may be enabled before Set has given it an item.
    if (_shopItem) Refresh();
}

// The position is the cell's centre, hence the half width. With cells 100 wide and an offset of 2,
// the first lies at 52 and moves the offset to 104, and the second lies at 154. Each call moves
// the offset on, so calling Set again on a placed cell would move it to the end of the row.
void ShopItemCell::SetScrollableArea(ShopPage& shop) {
    const float width = Owner().Size().x;
    Owner().SetPosition({_cellOffsetX + width / 2, 0, 0});
    _cellOffsetX += width + CELL_SPACING;
    shop.ScrollableArea().SetContentLength(_cellOffsetX);
}

void ShopItemCell::SetDescriptionLabels(const std::string& description) { _descriptionLabel->SetKey(description); }

void ShopItemCell::Refresh() {
    _sprImage->Owner().SetAlpha(IsLocked() ? LOCKED_ALPHA : 1);
    _icoVipObject->SetActive(_shopItem->IsForVip());
    // Items of level 1 get no mark, and a locked item shows it once the lock is gone.
    _unblockedItemAttention->SetActive(_shopItem->AvailabilityLevel() != 1 && _shopItem->IsUnblockedRecently() &&
                                       !_shopItem->LockCondition());
    ShowTerms(_shopItem->Price());
}

void ShopItemCell::SetSale(std::optional<Novaru::Core::Prices::Common::Price> price, int percent) {
    _saleSticker->SetActive(price.has_value());
    _saleSticker->SetTextWithFormatString(percent);
    // Just a changed price causes a Refresh; the sticker's percentage was already written above.
    if (std::exchange(_salePrice, price) != price && IsWorking()) Refresh();
}

void ShopItemCell::ShowTerms(std::optional<Novaru::Core::Prices::Common::Price> price) {
    // The sale price also wins over a price that a derived cell passes in.
    if (_salePrice) price = _salePrice;
    // The level is tested before VIP, so a locked VIP item names its level first.
    if (IsLocked())
        return ShowState({"lblShopLevel", "locked", "soft"}, std::to_string(_shopItem->AvailabilityLevel()));
    if (_shopItem->IsForVip() && !ProfileInfo::Instance->IsPlayerVIP())
        return ShowState({"lblShopForVip", "vip", "vip"});
    // Takes back what an earlier ShowState left, as the same cell is refreshed in place.
    _sprState->Owner().SetActive(false);
    _lblState->Owner().SetActive(false);
    _price->Owner().SetActive(price.has_value());
    if (price) _price->SetPrice(*price);
}

// Takes the place of the price until ShowTerms shows one again. A state without an icon hides the
// sprite but still shows its text.
void ShopItemCell::ShowState(const State& state, std::string parameter) {
    const ui::Color color(state.color);
    _price->Owner().SetActive(false);
    _sprState->Owner().SetActive(!state.icon.empty());
    if (!state.icon.empty()) _sprState->SetImage(state.icon);
    _sprState->SetColor(color);
    _lblState->SetKey(std::string(state.key));
    // Set even when empty, so that a level number from an earlier lock is replaced.
    _lblState->SetParameter(std::move(parameter));
    _lblState->Owner().Get<ui::TextMesh>()->SetColor(color);
    _lblState->Owner().SetActive(true);
}

void ShopItemCell::OnClick() {
    // The click counts as having looked at the item, so its mark goes before the shop is told.
    DisableItemAttentionArrow();
    _relatedShopWindow->OnCellSelected(_shopItem->Id());
}

void ShopItemCell::DisableItemAttentionArrow() {
    if (!_unblockedItemAttention->IsActive() || _shopItem->LockCondition()) return;
    _unblockedItemAttention->SetActive(false);
    // Cleared in the item itself, or else the next Refresh would bring the mark back.
    _shopItem->SetIsUnblockedRecently(false);
}
