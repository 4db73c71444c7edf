#include "backend/World.h"

#include <algorithm>
#include <set>

#include "backend/SettingsCheck.h"
#include "backend/networks/NetworkUsers.h"
#include "backend/news/PushService.h"
#include "backend/site/PageVisits.h"
#include "backend/storage/Feedback.h"
#include "backend/storage/RemovedAccounts.h"
#include "backend/videoads/VideoViews.h"
#include "engine/storage/JsonFile.h"

namespace backend {

using namespace engine;

namespace {

Json ReadSections(const Path& folder) {
    std::set<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json") files.insert(entry.path());

    Json sections = Json::Object();
    for (const Path& file : files) sections.Set(file.stem().string(), ReadJsonFile(file));
    return sections;
}

}  // namespace

World::World(const Path& content, const Path& databaseFile)
    : options(ReadSections(content / "options")),
      battleRules(ReadJsonFile(content / "battle.json")),
      rewardRules(ReadJsonFile(content / "tasks.json")),
      newsRules(ReadJsonFile(content / "news.json")),
      shares(databaseFile.parent_path()),
      database(databaseFile),
      accounts(database, ReadJsonFile(content / "profile.json")),
      sales(*this, ReadJsonFile(content / "sales.json")),
      walls(database, databaseFile.parent_path() / "networks") {
    Feedback::CreateTable(database);
    CreatePushTables(database);
    NetworkUsers::SetUp(database);
    VideoViews::SetUp(database);
    PageVisits::SetUp(database);
    ForgetRemovedAccounts(database);
    accounts.onStored = [this](const Account& account) {
        if (scores.SetExperience(account.playerId, account.profile["Experience"].IntegerOr(0)))
            clans.RecountClanOf(account.playerId);
    };
}

bool World::IsModerator(std::int64_t playerId) const {
    return std::ranges::count(moderators.Items(), Json(playerId)) > 0;
}

void World::Configure(const Json& settings) {
    const Json sections = Json::Object({{"moderators", Json::Array({1})},
                                        {"newProfile", accounts.StarterProfile()},
                                        {"options", options},
                                        {"rewards", rewardRules},
                                        {"sale", Json::Object({{"set", 0}, {"flash", true}})},
                                        {"news", newsRules},
                                        {"store", Json::Object({{"acceptStandIn", true}})},
                                        {"rooms", Json::Object()}});
    RequireNamesOf(sections, settings, "server");
    for (const std::string name : {"sale", "store"}) RequireNamesOf(sections[name], settings[name], "server." + name);
    RequireKindsOf(sections, settings, "server");

    if (settings["moderators"].IsArray()) moderators = settings["moderators"];
    if (settings["newProfile"].IsObject()) accounts.AmendStarterProfile(settings["newProfile"]);
    if (settings["options"].IsObject()) options.Merge(settings["options"]);
    RequireDistinct(options);
    if (settings["rewards"].IsObject()) rewardRules.Merge(settings["rewards"]);
    sales.Configure(settings["sale"]);
    if (settings["news"].IsObject()) newsRules.Merge(settings["news"]);
    acceptsStandInStore = settings["store"]["acceptStandIn"].BoolOr(acceptsStandInStore);
}

}  // namespace backend
