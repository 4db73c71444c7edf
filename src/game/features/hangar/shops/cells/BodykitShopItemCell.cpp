#include "game/features/hangar/shops/cells/BodykitShopItemCell.h"

#include "engine/interface/Sprite.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/shops/ShopOf.h"
#include "game/state/catalogue/items/Bodykit.h"

COMPONENT(BodykitShopItemCell);
COMPONENT(PatternShopItemCell);
COMPONENT(DecalShopItemCell);
COMPONENT(ShopOf<BodykitShopItemCell>);

namespace {
constexpr std::size_t ICON_PREFIX_LENGTH = 3;
}

void BodykitShopItemCell::Set(ShopPage& shop, Item shopItem) {
    if (const auto& icon = dynamic_cast<const Bodykit&>(*shopItem).IconSprite()) _sprImage->SetImage(icon->Image());
    ShopItemCell::Set(shop, std::move(shopItem));
}

void DecalShopItemCell::SetDescriptionLabels(const std::string& description) {
    if (!description.empty()) return ShopItemCell::SetDescriptionLabels(description.substr(0, description.find('_')));
    const std::string icon = _sprImage->ImageName();
    ShopItemCell::SetDescriptionLabels(
        engine::Replace(icon.substr(std::min(ICON_PREFIX_LENGTH, icon.size())), "_", " "));
}
