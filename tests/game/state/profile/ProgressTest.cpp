// What a player has earned outlasts whatever goes wrong in the starts that follow.
#include "backend/World.h"
#include "game/state/config/loading/OptionsLoader.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/NewPlayer.h"

using backend::Fault;

namespace {

constexpr const char* OPTIONS = "/options/load";
constexpr const char* SAVE = "/player/save";

/// One start of the game on a device, an hour after the last. It ends in a kill: nothing is written on the way out.
class Start {
public:
    explicit Start(const engine::Path& device)
        : _preferencesFile(device / "preferences"), _game(std::in_place, Tutorials::battleTutorial, device) {
        static int hours = 0;
        engine::SetNow(engine::Now() + std::chrono::hours(++hours));
    }
    ~Start() {
        const std::string saved = engine::ReadFile(_preferencesFile).value_or("");
        _game.reset();
        engine::WriteFile(_preferencesFile, saved);
    }

    Game* operator->() { return &*_game; }
    ProfileInfo& Profile() { return _game->Get<ProfileInfo>(); }
    bool Save() {
        auto isSaved = Profile().Save();
        _game->RunUntil([&] { return isSaved.IsOver(); }, 300);
        return isSaved.Take();
    }

private:
    engine::Path _preferencesFile;
    std::optional<NewPlayer> _game;
};

/// The game saves when its options are there, and twice more as if nothing had happened.
void SaveBlindly(Start& start) {
    start->Until("options");
    for (int save = 0; save < 3; ++save) start.Save();
}

auto With(const char* path, Fault fault) {
    return [=](Start& start) {
        start->server.Script(path, fault);
        SaveBlindly(start);
    };
}

const std::pair<const char*, std::function<void(Start&)>> MISHAPS[] = {
    {"killed as the options are asked for",
     [](Start& start) { start->RunUntil([&] { return start->server.Count(OPTIONS) > 0; }); }},
    {"killed during the first save",
     [](Start& start) {
         start->Until("options").Get<ProfileInfo>().SaveToServer();
         start->RunUntil([&] { return start->server.Count(SAVE) > 0; });
     }},
    {"the options never come",
     [](Start& start) {
         start->server.Script(OPTIONS, Fault::Drop());
         start->Until("manual").Run(1);
     }},
    {"the options are loaded anew between two saves",
     [](Start& start) {
         SaveBlindly(start);
         start->Get<OptionsLoader>().OptionsLoadStateHandler();
         start->RunFrames(2);
         SaveBlindly(start);
     }},
    {"an update is demanded", With(OPTIONS, Fault::Amend(R"({"version": {"important": 1}})"))},
    {"the options are empty", With(OPTIONS, Fault::Amend(R"({"options": 0})"))},
    {"the server has no time", With(OPTIONS, Fault::Amend(R"({"time": null})"))},
    {"the answer to a save is lost", With(SAVE, Fault::Drop().Times(1))},
    {"a save fails", With(SAVE, Fault::Status(500).Times(1))},
    {"the answer lacks the copy", With(SAVE, Fault::Answer(R"({"status": 1})").Times(1))},
    {"half of the copy comes",
     With(SAVE, Fault::Amend(R"({"profile": {"data": {"Gold": 0, "Rozar": 0, "Fuel": "x"}}})").Times(1))},
    {"half of a copy that was seen before comes",
     [](Start& start) {
         SaveBlindly(start);
         const auto answer =
             fmt::format(R"({{"status": 1, "profile": {{"playerId": {}, "timestamp": {}, "data": {{"Gold": 0}}}}}})",
                         start.Profile().profileId, start.Profile().lastProfileSaveTimestamp);
         With(SAVE, Fault::Answer(answer).Times(1))(start);
     }},
    {"a change is of the wrong kind", With(SAVE, Fault::Amend(R"({"profileChanges": {"Gold": "x", "Silver": null}})"))},
};

}  // namespace

TEST(Progress, OutlastsEveryMishapAndKill) {
    const TempFolder device;
    int earned = 0;
    const auto comeBackAndEarn = [&] {
        Start start(device.path);
        start->Until("options");
        ASSERT_TRUE(start.Save());
        ProfileInfo& profile = start.Profile();
        ASSERT_EQ(std::tuple(profile.Gold(), profile.Silver(), profile.IsBattleTutorialCompleted()),
                  std::tuple(earned, ProfileInfo::START_SILVER, earned > 0));

        start->server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(profile.profileId).value();
            account.profile.Set("Gold", earned + 10);
            world.accounts.Store(account);
        });
        profile.accomplishedTutorials[Tutorials::battleTutorial] = true;
        ASSERT_TRUE(start.Save());
        earned += 10;
    };

    ASSERT_NO_FATAL_FAILURE(comeBackAndEarn());
    for (const auto& [name, mishap] : MISHAPS) {
        SCOPED_TRACE(name);
        {
            Start start(device.path);
            mishap(start);
        }
        ASSERT_NO_FATAL_FAILURE(comeBackAndEarn());
    }
}
