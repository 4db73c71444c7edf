#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// Prices, groups and pictures of the social networks.
class SocialSettingsGroup : public GameDataItemOf<SocialSettingsGroup> {
public:
    SocialSettingsGroup() : GameDataItemOf("SocialSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    engine::Json SocialPrices = engine::Json::Object();
    std::map<std::string, std::string> SocialGroups;  // the game's group on each network
    bool ShowAuthorizationServices = false;
    int VkAppId = 0;
    std::map<std::string, std::string> VkImagesAchievements;
    std::vector<std::string> VkImagesLevels;
};

}  // namespace Novaru::Core::Engine
