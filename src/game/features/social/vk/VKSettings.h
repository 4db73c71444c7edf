#pragma once
#include "engine/Engine.h"

/// The game's ids on VK, from `assets/resources/VKSettings.json` and the settings' section "VKSettings".
class VKSettings {
public:
    static constexpr const char* SETTINGS_PATH = "VKSettings";
    /// The community that is offered beside the game's own, unless "officialGroupID" names another.
    static constexpr std::string_view VK_OFFICIAL_MOBILE_GAMES_GROUP_ID = "20000002";

    static VKSettings& Instance();

    static int AppID() { return Instance()._appID; }
    static int WebGLAppID() { return Instance()._webglAppID; }
    static int GroupID() { return Instance()._groupID; }
    static const std::string& OfficialGroupID() { return Instance()._officialGroupID; }
    static const std::string& APIVersion() { return Instance()._apiVersion; }
    static const std::vector<std::string>& LevelImgIds() { return Instance()._levelImgIds; }
    /// Built from the lists of keys and values if it is empty.
    static const std::map<int, std::string>& AchievementImgIds();
    static const std::string& AuthKey() { return Instance()._authKey; }
    static const std::string& Api_Id() { return Instance()._apiId; }
    /// VK's web address, without a "/" at its end.
    static std::string SiteAddress();

    static void SetAppID(int id) { Instance()._appID = id; }
    static void SetWebGLAppID(int id) { Instance()._webglAppID = id; }
    static void SetGroupID(int id) { Instance()._groupID = id; }
    static void SetLevelImgIds(std::vector<std::string> ids) { Instance()._levelImgIds = std::move(ids); }
    static void SetAchievementImgIds(std::map<int, std::string> ids) { Instance()._achievementImgIds = std::move(ids); }
    static void SetAchievementImgIdsKeys(std::vector<int> keys) { Instance()._achievementImgIdsKeys = std::move(keys); }
    static void SetAchievementImgIdsValues(std::vector<std::string> ids) {
        Instance()._achievementImgIdsValues = std::move(ids);
    }
    static void SetAuthKey(std::string key) { Instance()._authKey = std::move(key); }
    static void SetApi_Id(std::string id) { Instance()._apiId = std::move(id); }

private:
    void Read(const engine::Json& values);

    std::string _apiVersion = "5.131", _officialGroupID{VK_OFFICIAL_MOBILE_GAMES_GROUP_ID};
    int _appID = 0, _webglAppID = 0, _groupID = 0;
    std::vector<std::string> _levelImgIds, _achievementImgIdsValues;
    std::vector<int> _achievementImgIdsKeys;
    std::map<int, std::string> _achievementImgIds;
    std::string _authKey, _apiId;
};
