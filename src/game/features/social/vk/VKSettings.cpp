/*
 * Loads the game's VK ids on first use and keeps them for the run. The static getters and setters
 * all work on the one object from `Instance`, so a set value replaces a loaded one for later
 * readers.
 */
#include "game/features/social/vk/VKSettings.h"

#include "platform/networks/NetworkAccess.h"

using engine::Json;

VKSettings& VKSettings::Instance() {
    static engine::PerRun<std::shared_ptr<VKSettings>> instance;
    // The object is stored before it is read, so missing settings are logged once and the defaults
    // serve from then on.
    if (!*instance) {
        *instance = std::make_shared<VKSettings>();
        if (const auto values = platform::LoadNetworkSettings(SETTINGS_PATH)) (*instance)->Read(*values);
        else engine::LogError("VKSettings not found");
    }
    return **instance;
}

void VKSettings::Read(const Json& values) {
    _apiVersion = values["apiVersion"].StringOr(_apiVersion);
    _appID = int(values["appID"].IntegerOr(0));
    _webglAppID = int(values["webglAppID"].IntegerOr(0));
    _groupID = int(values["groupID"].IntegerOr(0));
    _officialGroupID = values["officialGroupID"].StringOr(_officialGroupID);
    // An entry without a usable value still takes its place, as "" or 0, which keeps keys and
    // values aligned by position.
    for (const Json& id : values["levelImgIds"].Items()) _levelImgIds.push_back(id.StringOr(""));
    for (const Json& key : values["achievementImgIdsKeys"].Items())
        _achievementImgIdsKeys.push_back(int(key.IntegerOr(0)));
    for (const Json& id : values["achievementImgIdsValues"].Items())
        _achievementImgIdsValues.push_back(id.StringOr(""));
    _authKey = values["authKey"].StringOr("");
    _apiId = values["api_Id"].StringOr("");
}

const std::map<int, std::string>& VKSettings::AchievementImgIds() {
    VKSettings& self = Instance();
    if (self._achievementImgIds.empty())
        for (std::size_t index = 0; index < self._achievementImgIdsKeys.size(); ++index)
            self._achievementImgIds.emplace(self._achievementImgIdsKeys[index],
                                            self._achievementImgIdsValues.at(index));
    return self._achievementImgIds;
}

std::string VKSettings::SiteAddress() { return platform::NetworkAddress("vkSite", "vk"); }
