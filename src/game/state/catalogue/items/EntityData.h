/*
 * Implements the shop item interface except for Type(), which a derived class has to supply. The
 * common options and the store product are read once, in the constructor; the discount and the
 * highlight mark are set later through their setters. A running discount is checked against the
 * clock at each query, so the discounted price can return to the full one without a call to any
 * setter.
 */
#pragma once
#include "game/state/catalogue/items/IShopItemData.h"
#include "game/state/catalogue/units/data/EntityDataCommon.h"

namespace Novaru::Core::Shops {

/// A shop item that is read from the options alone and can carry a discount.
class EntityData : public IShopItemData {
public:
    int Id() const override { return _common.Id; }
    bool LockCondition() const override;
    bool IsForVip() const override { return _common.IsVip; }
    bool VipCondition() const override;
    bool IsHidden() const override { return _common.IsHidden; }
    bool IsSpecial() const override { return _common.IsSpecial; }
    bool IsComingSoon() const override { return _common.IsComingSoon; }
    int AvailabilityLevel() const override { return _common.AvailabilityLevel; }
    /// Whether the player's level is above the item's; at exactly that level it is neither locked nor available.
    bool IsAvailableByLevel() const override;
    std::string Description() const override { return {}; }
    int Position() const override { return _common.Position; }
    std::optional<Prices::Common::Price> Price() const override { return _common.Price; }

    // Replaces the earlier discount; passing none removes it.
    void SetDiscount(std::optional<DiscountInfo> discount) override { Discount = discount; }
    bool HasActiveDiscount() const override { return Discount && Discount->IsActive(); }
    // Price() is virtual, so a derived class that overrides it gets its own price discounted. A
    // running discount of 20 percent turns 99 into 80, as 79.2 is rounded up.
    std::optional<Prices::Common::Price> DiscountedPrice() const override { return Discounted(Price()); }
    // Gives -1 for a discount whose record named no percentage; HasActiveDiscount() is false for
    // such a one.
    int DiscountVal() const override { return Discount ? Discount->Value : 0; }
    std::optional<Shops::DirectInAppData> DirectInAppData() const override { return _directInAppData; }

    bool IsUnblockedRecently() const override { return _isUnblockedRecently; }
    void SetIsUnblockedRecently(bool isUnblockedRecently) override { _isUnblockedRecently = isUnblockedRecently; }

    std::optional<DiscountInfo> Discount;

protected:
    explicit EntityData(const JsonPrefs& item);
    // Lets a derived class discount a price other than the one from Price().
    std::optional<Prices::Common::Price> Discounted(std::optional<Prices::Common::Price> price) const;

private:
    UnitsData::Common::EntityDataCommon _common;
    // The type needs its namespace here, because inside the class the plain name means the method
    // DirectInAppData().
    std::optional<Shops::DirectInAppData> _directInAppData;
    bool _isUnblockedRecently = false;
};

}  // namespace Novaru::Core::Shops
