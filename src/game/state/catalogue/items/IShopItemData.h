#pragma once
#include "game/state/catalogue/items/DirectInAppData.h"
#include "game/state/catalogue/items/DiscountInfo.h"

namespace Novaru::Core::Shops {

/// What a shop item is; the values combine.
NAMED_ENUM(ShopItemType, int, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, ConsumableKit = 16, Crew = 32,
           Decoratoins = 64, All = 15)

/// The interface of the items that a shop lists.
class IShopItemData {
public:
    virtual ~IShopItemData() = default;

    virtual int Id() const = 0;
    virtual ShopItemType Type() const = 0;
    /// Whether the item is locked because the player's level is too low.
    virtual bool LockCondition() const = 0;
    virtual bool IsForVip() const = 0;
    /// Whether the player meets the item's VIP requirement.
    virtual bool VipCondition() const = 0;
    virtual bool IsHidden() const = 0;
    virtual bool IsSpecial() const = 0;
    virtual bool IsComingSoon() const = 0;
    virtual int AvailabilityLevel() const = 0;
    virtual bool IsAvailableByLevel() const = 0;
    virtual std::string Description() const = 0;
    virtual int Position() const = 0;
    /// The item's price; none if it is not for sale.
    virtual std::optional<Prices::Common::Price> Price() const = 0;

    virtual void SetDiscount(std::optional<DiscountInfo> discount) = 0;
    virtual bool HasActiveDiscount() const = 0;
    virtual std::optional<Prices::Common::Price> DiscountedPrice() const = 0;
    /// The discount in percent, even after it has expired.
    virtual int DiscountVal() const = 0;
    virtual std::optional<Shops::DirectInAppData> DirectInAppData() const = 0;

    /// Whether the item is newly unlocked; the shop highlights it until the player has tapped it.
    virtual bool IsUnblockedRecently() const = 0;
    virtual void SetIsUnblockedRecently(bool isUnblockedRecently) = 0;
};

}  // namespace Novaru::Core::Shops
