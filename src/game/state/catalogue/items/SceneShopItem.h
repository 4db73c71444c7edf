#pragma once
#include "game/state/catalogue/items/IShopItemData.h"

namespace Novaru::Core::Shops {

/// A shop item that stands for an object of the hangar scene: a unit, a pattern or a decal.
/// Its shop supplies its position and special offers; the preferences store whether the player has looked at it.
class SceneShopItem : public IShopItemData {
public:
    int Id() const override { return id; }
    ShopItemType Type() const override { return ShopItemType::None; }
    bool LockCondition() const override;
    bool IsForVip() const override { return isVip; }
    bool VipCondition() const override { return false; }
    bool IsHidden() const override { return isHidden; }
    bool IsSpecial() const override { return isSpecial; }
    bool IsComingSoon() const override { return isComingSoon; }
    int AvailabilityLevel() const override { return availabilityLevel; }
    bool IsAvailableByLevel() const override { return false; }
    int Position() const override { return 0; }

    /// Throws: these items take no discount of their own.
    void SetDiscount(std::optional<DiscountInfo> discount) override;
    bool HasActiveDiscount() const override { return false; }
    std::optional<Prices::Common::Price> DiscountedPrice() const override { return {}; }
    int DiscountVal() const override { return 0; }
    std::optional<Shops::DirectInAppData> DirectInAppData() const override { return {}; }

    bool IsUnblockedRecently() const override { return _isUnblockedRecently; }
    void SetIsUnblockedRecently(bool isUnblockedRecently) override;

    int id = 0;
    int availabilityLevel = 0;
    bool isVip = false;
    bool isHidden = false;
    bool isSpecial = false;
    bool isComingSoon = false;

protected:
    explicit SceneShopItem(std::string_view markPrefix) : _markPrefix(markPrefix) {}
    /// An item that was never marked counts as newly opened.
    void LoadUnblockedMark();

private:
    std::string MarkKey() const;

    std::string_view _markPrefix;  // of the preference, which ends in the id
    bool _isUnblockedRecently = false;
};

}  // namespace Novaru::Core::Shops
