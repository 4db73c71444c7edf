/*
 * Holds the settings of the social networks and maps each option key to its member. A missing
 * section is treated as an error here, not as a feature that is switched off.
 */
#pragma once
#include "game/common/logging/Log.h"
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// Prices, groups and pictures of the social networks.
class SocialSettingsGroup : public TableSection<SocialSettingsGroup> {
public:
    SocialSettingsGroup() : TableSection("SocialSettings") {}

    // Starts as an empty object, so it has the form of a dictionary even before a section is read.
    engine::Json SocialPrices = engine::Json::Object();
    std::map<std::string, std::string> SocialGroups;  // the game's group on each network
    bool ShowAuthorizationServices = false;
    int VkAppId = 0;
    std::map<std::string, std::string> VkImagesAchievements;
    std::vector<std::string> VkImagesLevels;

    // No entry is a KeptOption, just as TakePrefs passes no current value as a fallback.
    static auto Table() {
        return std::tuple{Option{"prices", &SocialSettingsGroup::SocialPrices},
                          Option{"groups", &SocialSettingsGroup::SocialGroups},
                          Option{"showAuthorization", &SocialSettingsGroup::ShowAuthorizationServices},
                          Option{"vkAppId", &SocialSettingsGroup::VkAppId},
                          Option{"vkImages/achievements", &SocialSettingsGroup::VkImagesAchievements},
                          Option{"vkImages/levels", &SocialSettingsGroup::VkImagesLevels}};
    }

private:
    // Unlike the sale's group, this one does not count as set without its section: it logs the
    // error and fails.
    bool OnMissing() override {
        Analysis::Log::Error("There is no 'SocialSettings' section in options from server.");
        return false;
    }
};

}  // namespace Novaru::Core::Engine
