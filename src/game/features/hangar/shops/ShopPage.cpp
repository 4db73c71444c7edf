#include "game/features/hangar/shops/ShopPage.h"

#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/cells/ShopItemCell.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/GUIController.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Core::Shops::IShopItemData;

COMPONENT(ShopPage, _shopItemCellPrefab, _kitItemCellPrefab, _scrollableArea, _sprRecentlyUnblockedArrow);

namespace {
constexpr float JUMP = 2;  // added to a scroll position, it skips the animation
constexpr int FIRST_UNLOCKING_LEVEL = 2;
}  // namespace

bool ShopPage::IsInShop() const { return GUIPager::ActivePageName() == GuiPageName(); }

void ShopPage::Play(Sound sound) { _messageBrokerGlobal->Publish(Novaru::Global::Messages::PlaySoundMessage{sound}); }

// ---- the page

void ShopPage::OnWake() {
    std::erase_if(*_shops, [](const auto& shop) { return !shop; });
    _shops->emplace_back(this);
}

void ShopPage::OnOpened() {
    FillPanel();
    ParameterMaxima::Instance->RecalcMaxStats(ComparingMode(), Shop::ItemType::None);
}

void ShopPage::OnFrame() {
    if (!_gameData->timeGettingError) _scrollPosition = GUIController::ScrollPanel(*_scrollableArea, _scrollPosition);
}

// ---- the row

void ShopPage::LogDuplicateIds(const ItemList& items) {
    for (auto item = items.begin(); item != items.end(); ++item)
        for (auto later = item + 1; later != items.end(); ++later)
            if ((*item)->Id() == (*later)->Id())
                Novaru::Core::Analysis::Log::Error(
                    fmt::format("[Shop] Найден дубликат id! {0} ID: {1}", (*item)->Description(), (*item)->Id()), true);
}

bool ShopPage::IsListed(const IShopItemData& item) {
    if (!item.IsHidden() && !item.IsSpecial()) return true;
    return Shop::CurrentVehicle && Shop::CurrentVehicle->Upgrades().IsCamoOrDecalInPossession(item.Id());
}

void ShopPage::ClearRow() {
    // A group that kept its index would switch cells on and off while they are being destroyed.
    if (auto* group = _scrollableArea->Content().Get<ui::ToggleGroup>()) group->SetIndex(-1);
    for (engine::SceneObject* cell : std::vector(_scrollableArea->Content().Children())) cell->DestroyNow();
    ShopItemCell::ResetCellOffset();
}

const engine::Template& ShopPage::CellPrefabFor(const Item& item) const {
    return _kitItemCellPrefab && BaseKitOf(item->Id()) ? _kitItemCellPrefab : _shopItemCellPrefab;
}

ShopItemCell& ShopPage::AddCell(const engine::Template& model) {
    auto* cell = model.CopyTo(_scrollableArea->Content()).Get<ShopItemCell>();
    if (!cell) engine::ThrowMissing("ShopItemCell");
    return *cell;
}

void ShopPage::ExtendRow() {
    _scrollableArea->SetContentLength(_scrollableArea->ContentLength() + GUIController::halfScreenWidth * .5f);
}

bool ShopPage::SelectToggle(ui::Toggle& control, bool immediately) {
    const bool isAnother = _prevActiveToggleControl && _prevActiveToggleControl.Get() != &control;
    _prevActiveToggleControl = &control;
    _scrollableArea->Content().Get<ui::ToggleGroup>()->Choose(control);
    _scrollPosition = GetScrollPosition(control) + (immediately ? JUMP : 0);
    return isAnother;
}

/// The position at which the cell is in the middle, as far as the row's ends allow.
float ShopPage::GetScrollPosition(const ui::Toggle& control) const {
    const float visible = _scrollableArea->VisibleLength(), hidden = _scrollableArea->ContentLength() - visible;
    return hidden > 0 ? engine::Clamp01((control.Owner().Position().x - visible / 2) / hidden) : 0;
}

// ---- news

void ShopPage::CheckRecentlyUnblockedItems() {
    for (const auto& shop : *_shops)
        if (shop) shop->ActiveArrowsOfUnblockedItems();
}

void ShopPage::ActiveArrowsOfUnblockedItems() {
    if (!_sprRecentlyUnblockedArrow) return;
    _sprRecentlyUnblockedArrow->SetActive(std::ranges::any_of(ShopItems(), [this](const Item& item) {
        const int level = item->AvailabilityLevel();
        return item->IsUnblockedRecently() && level >= FIRST_UNLOCKING_LEVEL && level <= _profileInfo->Level() &&
               !item->IsHidden() && !item->IsSpecial();
    }));
}
