/*
 * Reads what the game shows and charges on social networks: prices stay as JSON, while groups and
 * pictures become texts.
 */
#include "game/state/config/sections/social/SocialSettingsGroup.h"

#include "game/common/logging/Log.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

namespace {

std::map<std::string, std::string> GetTextsByName(const JsonPrefs& section, std::string_view key) {
    std::map<std::string, std::string> texts;
    // texts[name] creates the entry that ConvertJson then fills, and the map sorts the names, so
    // the order of the options is lost.
    for (const auto& [name, value] : section.ValueObjectDict(key).Members()) ConvertJson(value, texts[name]);
    return texts;
}

}  // namespace

bool SocialSettingsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) {
        Analysis::Log::Error("There is no 'SocialSettings' section in options from server.");
        // Fails without marking the group as set, and leaves its earlier values untouched.
        return false;
    }
    SocialPrices = section->ValueObjectDict("prices");
    SocialGroups = GetTextsByName(*section, "groups");
    ShowAuthorizationServices = section->ValueBool("showAuthorization");
    VkAppId = section->ValueInt("vkAppId");
    // The slash leads into a nested group: "achievements" within "vkImages". Achievement pictures
    // are found by name, level pictures by their place in a list.
    VkImagesAchievements = GetTextsByName(*section, "vkImages/achievements");
    VkImagesLevels = GetTexts(*section, "vkImages/levels");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
