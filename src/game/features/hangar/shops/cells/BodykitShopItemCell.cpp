/*
 * Shows a pattern or a decal with its picture and lays the ownership state over the terms that the
 * base cell shows. An item's own icon is set once in Set; without one, Refresh asks DrawPicture,
 * which each of the two cell types supplies.
 */
#include "game/features/hangar/shops/cells/BodykitShopItemCell.h"

#include "engine/interface/Sprite.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/shops/ShopOf.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/items/Pattern.h"

COMPONENT(BodykitShopItemCell);
COMPONENT(DecalShopItemCell);
COMPONENT(PatternShopItemCell);
COMPONENT(ShopOf<BodykitShopItemCell>);

namespace {
constexpr std::size_t ICON_PREFIX_LENGTH = 3;
}  // namespace

void BodykitShopItemCell::Set(ShopPage& shop, Item shopItem) {
    // Must come before the base's Set, which calls SetDescriptionLabels: a decal without a
    // description takes its name from this image.
    if (const auto& icon = dynamic_cast<const Bodykit&>(*shopItem).IconSprite()) _sprImage->SetImage(icon->Image());
    ShopItemCell::Set(shop, std::move(shopItem));
}

void DecalShopItemCell::SetDescriptionLabels(const std::string& description) {
    // Without a "_" find returns npos and substr keeps the whole text; "Rocket_2" becomes
    // "Rocket".
    if (!description.empty()) return ShopItemCell::SetDescriptionLabels(description.substr(0, description.find('_')));
    const std::string icon = _sprImage->ImageName();
    // "ic_big_gun" becomes "big gun". The min is needed because substr throws if it starts beyond
    // the end of a shorter name.
    ShopItemCell::SetDescriptionLabels(
        engine::Replace(icon.substr(std::min(ICON_PREFIX_LENGTH, icon.size())), "_", " "));
}

void BodykitShopItemCell::SetOwnership(Ownership ownership) {
    // A cell that is not working just stores the state; OnEnabled refreshes it later.
    if (std::exchange(_ownership, ownership) != ownership && IsWorking()) Refresh();
}

void BodykitShopItemCell::Refresh() {
    // Has to run first, as the states below replace its price or lock. Worn and Owned cover even a
    // lock, while InKit gives way so that the needed level stays visible.
    ShopItemCell::Refresh();
    if (_ownership == Ownership::Worn) ShowState({"lblShopInUse", "ready", "good"});
    if (_ownership == Ownership::InKit && !_shopItem->LockCondition()) ShowState({"lblShopInKit", "kit", "attention"});
    if (_ownership == Ownership::Owned) ShowState({"lblShopOwned", "", "soft"});
    if (GetItem<Bodykit>()->IconSprite()) return;
    // A null picture leaves the sprite as it is, and the next Refresh tries again.
    if (ui::ImagePointer picture = DrawPicture()) _sprImage->SetImage(std::move(picture));
}

ui::ImagePointer PatternShopItemCell::DrawPicture() const { return ItemPictures::OfPattern(*GetItem<Pattern>()); }

ui::ImagePointer DecalShopItemCell::DrawPicture() const { return ItemPictures::OfWeapon(_shopItem->Id()); }
