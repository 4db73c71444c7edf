/*
 * Translates between achievement names, their enum values and the ids used by the current games
 * service. The JSON is read on first use, and its entry for the current interface and service is
 * the source for what is looked up here. Init turns that entry into two maps, which must be filled
 * before the Find-based lookups can succeed; the other two getters read the JSON directly.
 */
#include "game/features/hangar/achievements/AchievementTables.h"

#include "game/common/logging/Log.h"
#include "game/state/project/GameIdentity.h"
#include "platform/Build.h"
#include "platform/GamesService.h"

namespace AchievementsIds {

using engine::Json;

namespace {

using Lookup = std::map<std::string, Id>;

struct Lookups {
    Lookup storeIdToEnum, enumStringToEnum;
    bool isInited = false;
};
engine::PerRun<Lookups> lookups;
engine::PerRun<Json> data;

/// Null if the game is not registered with the service.
const Json& Registration() {
    if (data->IsNull()) *data = engine::Resources::Current().ReadJson("achievements.json");
    return (*data)[engine::NameOf(GameIdentity::CurInterface())][engine::NameOf(CurrentPlayService())];
}

std::optional<Id> Find(const Lookup& lookup, std::string_view lookupName, const std::string& key) {
    if (const auto found = lookup.find(key); found != lookup.end()) return found->second;
    engine::LogError("!!! {} not contains key {} !!!", lookupName, key);
    return std::nullopt;
}

}  // namespace

PlayServiceType CurrentPlayService() {
    using enum PlayServiceType;
    const platform::Target target = platform::Build().target;
    // The web is tested first, so a web build gets SocialNetworks even if GamesService::Current is
    // null.
    if (target == platform::Target::Web) return SocialNetworks;
    if (!platform::GamesService::Current) return Disabled;
    if (target == platform::Target::IOS) return IOSGameCenter;
    return target == platform::Target::MacOS ? MACGameCenter : GooglePlay;
}

void Init() {
    if (lookups->isInited) return;
    const Json& achievements = Registration()["achievements"];
    // isInited stays false on this path, so a later call tries again.
    if (achievements.IsNull()) return Novaru::Core::Analysis::Log::Error("!!! YOU MUST DEFINE ACHIEVEMENTS IDs !!!");
    // Each entry fills both maps with the same Id, so a store id and a name lead to the same
    // achievement. Each name in the JSON must be a name of Id.
    for (const auto& [name, storeId] : achievements.Members())
        lookups->storeIdToEnum[storeId.AsString()] = lookups->enumStringToEnum[name] =
            engine::FromName<Id>(name).value();
    lookups->isInited = true;
}

std::optional<Id> GetAchievementIdFromStoreId(const std::string& storeId) {
    return Find(lookups->storeIdToEnum, "storeIdToEnum", storeId);
}

std::optional<Id> GetAchieveIdFromEnumString(const std::string& name) {
    return Find(lookups->enumStringToEnum, "enumStringToEnum", name);
}

std::string GetAchievementIdFromDataDic(Id id) { return Registration()["achievements"][engine::NameOf(id)].AsString(); }

std::string GetLeaderboardId() {
    const std::string id = Registration()["leaderboard"].StringOr("");
    if (id.empty()) engine::LogInfo("!!! YOU MUST DEFINE LEADERBOARD ID !!!");
    return id;
}

}  // namespace AchievementsIds
