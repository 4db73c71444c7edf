#pragma once
#include "game/common/identity/AchievementsIds.h"

/// The ids of this game at the games service in use. They are kept in assets/achievements.json.
namespace AchievementsIds {

/// `SocialNetworks` in a web build; elsewhere the system's own service, or `Disabled` where it has none.
PlayServiceType CurrentPlayService();
/// Builds the lookup tables; before that, every lookup fails.
void Init();

// A failed lookup is logged.
std::optional<Id> GetAchievementIdFromStoreId(const std::string& storeId);
std::optional<Id> GetAchieveIdFromEnumString(const std::string& name);
std::string GetAchievementIdFromDataDic(Id id);
std::string GetLeaderboardId();

}  // namespace AchievementsIds
