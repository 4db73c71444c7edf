#pragma once
#include "engine/interface/look/Image.h"
#include "game/features/hangar/shops/cells/ShopItemCell.h"

/// The cell of a camouflage pattern or a decal; it shows the item's icon.
class BodykitShopItemCell : public ShopItemCell {
public:
    static constexpr std::string_view BUTTON_NAME_PREFIX = "btnBodykit";

    enum class Ownership { None, InKit, Owned, Worn };

    void Set(ShopPage& shop, Item shopItem) override;
    /// Sets the state that the cell shows in place of the price; `None` shows the price.
    void SetOwnership(Ownership ownership);

protected:
    std::string_view ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
    void Refresh() override;
    /// The picture of an item without an icon; may be none.
    virtual ui::ImagePointer DrawPicture() const = 0;

private:
    Ownership _ownership = Ownership::None;
};

/// The cell of a pattern, with a swatch of it.
class PatternShopItemCell : public BodykitShopItemCell {
    ui::ImagePointer DrawPicture() const override;
};

/// The cell of a decal. Its name is the description up to the first "_", or without one the name of its icon.
class DecalShopItemCell : public BodykitShopItemCell {
    void SetDescriptionLabels(const std::string& description) override;
    ui::ImagePointer DrawPicture() const override;
};
