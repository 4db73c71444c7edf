#pragma once
#include "game/features/hangar/shops/cells/ShopItemCell.h"

/// The cell of a camouflage pattern or a decal; it shows the item's icon.
class BodykitShopItemCell : public ShopItemCell {
public:
    static constexpr std::string_view BUTTON_NAME_PREFIX = "btnBodykit";

    void Set(ShopPage& shop, Item shopItem) override;

protected:
    std::string_view ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
};

/// The cell of a camouflage pattern.
class PatternShopItemCell : public BodykitShopItemCell {};

/// The cell of a decal. Its name is the description up to the first "_", or without one the name of its icon.
class DecalShopItemCell : public BodykitShopItemCell {
    void SetDescriptionLabels(const std::string& description) override;
};
