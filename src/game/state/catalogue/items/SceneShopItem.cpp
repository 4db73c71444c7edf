/*
 * Locks scene items by the player's level and keeps their "recently unblocked" mark both in memory
 * and in the preferences.
 */
#include "game/state/catalogue/items/SceneShopItem.h"

#include "engine/storage/Preferences.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Shops {

using engine::Preferences;

// An item of level 5 is locked for a player at level 4 and open from level 5 on.
bool SceneShopItem::LockCondition() const { return ProfileInfo::Instance->Level() < availabilityLevel; }

void SceneShopItem::SetDiscount(std::optional<DiscountInfo>) {
    throw std::logic_error("a discount of a unit, a pattern or a decal is not implemented");
}

void SceneShopItem::SetIsUnblockedRecently(bool isUnblockedRecently) {
    _isUnblockedRecently = isUnblockedRecently;
    Preferences::Current().SetInt(MarkKey(), isUnblockedRecently ? 1 : 0);
}

void SceneShopItem::LoadUnblockedMark() { _isUnblockedRecently = Preferences::Current().GetInt(MarkKey(), 1) == 1; }

// Prefix "recentlyUnblockedPattern" and id 7 give "recentlyUnblockedPattern7", so the id must be
// set before the mark is loaded or saved.
std::string SceneShopItem::MarkKey() const { return fmt::format("{}{}", _markPrefix, id); }

}  // namespace Novaru::Core::Shops
