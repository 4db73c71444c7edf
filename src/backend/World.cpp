#include "backend/World.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "backend/news/PushService.h"
#include "backend/storage/Feedback.h"
#include "engine/storage/Files.h"

namespace backend {

using namespace engine;

namespace {

Json ReadJson(const Path& file) {
    const auto text = ReadFile(file);
    if (!text) throw std::runtime_error(file.string() + " cannot be read");
    try {
        return Json::Parse(*text);
    } catch (const JsonError& error) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

Json ReadSections(const Path& folder) {
    std::set<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json") files.insert(entry.path());

    Json sections = Json::Object();
    for (const Path& file : files) sections.Set(file.stem().string(), ReadJson(file));
    return sections;
}

}  // namespace

World::World(const Path& content, const Path& databaseFile)
    : options(ReadSections(content / "options")),
      battleRules(ReadJson(content / "battle.json")),
      rewardRules(ReadJson(content / "tasks.json")),
      newsRules(ReadJson(content / "news.json")),
      database(databaseFile),
      accounts(database, ReadJson(content / "profile.json")),
      sales(*this, ReadJson(content / "sales.json")) {
    Feedback::CreateTable(database);
    CreatePushTables(database);
    accounts.onStored = [this](const Account& account) {
        if (scores.SetExperience(account.playerId, account.profile["Experience"].IntegerOr(0)))
            clans.RecountClanOf(account.playerId);
    };
}

void World::SetHome(std::int64_t playerId, const Home& home) {
    players.SetHome(playerId, home);
    scores.Move(playerId, home);
}

bool World::IsModerator(std::int64_t playerId) const {
    return std::ranges::count(moderators.Items(), Json(playerId)) > 0;
}

void World::Configure(const Json& settings) {
    if (settings["moderators"].IsArray()) moderators = settings["moderators"];
    if (settings["newProfile"].IsObject()) accounts.AmendStarterProfile(settings["newProfile"]);
    if (settings["options"].IsObject()) options.Merge(settings["options"]);
    if (settings["rewards"].IsObject()) rewardRules.Merge(settings["rewards"]);
    sales.Configure(settings["sale"]);
    if (settings["news"].IsObject()) newsRules.Merge(settings["news"]);
    acceptsStandInStore = settings["store"]["acceptStandIn"].BoolOr(acceptsStandInStore);
}

}  // namespace backend
