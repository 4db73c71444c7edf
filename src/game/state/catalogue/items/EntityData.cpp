/*
 * Checks an item's level and VIP conditions against the player's profile and applies a running
 * discount to a price.
 */
#include "game/state/catalogue/items/EntityData.h"

#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Shops {

EntityData::EntityData(const JsonPrefs& item)
    : _common(item), _directInAppData(Shops::DirectInAppData::CreateOrNull(item)) {}

bool EntityData::LockCondition() const { return ProfileInfo::Instance->Level() < AvailabilityLevel(); }

// An item that is not for VIPs passes without a look at the profile.
bool EntityData::VipCondition() const { return !IsForVip() || ProfileInfo::Instance->IsPlayerVIP(); }

bool EntityData::IsAvailableByLevel() const { return ProfileInfo::Instance->Level() > AvailabilityLevel(); }

std::optional<Prices::Common::Price> EntityData::Discounted(std::optional<Prices::Common::Price> price) const {
    // A missing price stays missing, and an expired discount leaves the full price.
    return price && HasActiveDiscount() ? Discount->GetDiscountPrice(*price) : price;
}

}  // namespace Novaru::Core::Shops
