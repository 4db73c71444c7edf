// The whole game, with the server that runs inside it, is killed at random moments.
#include <csignal>
#include <random>

#include "backend/LocalServer.h"
#include "engine/text/Strings.h"
#include "game/state/profile/LevelCurve.h"
#include "support/Ledger.h"
#include "support/Program.h"
#include "support/Stage.h"

using engine::Json;

namespace {

/// It takes real time, so it runs only on request: KILLS=500 KILL_SEED=7 ./test RandomKill
int Setting(const char* name, int fallback) {
    // Without the variable the fallback holds. Text that is no number becomes 0 through atoi, so
    // KILLS=abc skips the test just as KILLS=0 does.
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : fallback;
}

/// What the player is doing when the process ends, as steps from the main menu.
constexpr const char* OCCUPATIONS[] = {
    "--click btnShopWindow --click btnVehicle_{} --click btnBuy --wait 5",
    "--click btnArmory --click btnArmor --click btnBuy --wait 12 --click btnEngine --click btnBuy --wait 5",
    "--click btnPattern --click btnBodykit_{} --click btnRent --wait 5",
    "--click btnWheelOfFortune --click btnSpin --wait 30 --click btnTakePrize --wait 5",
    "--click btnBank --click novaru.550_gold --click btnStorePay --wait 5",
    "--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --auto-play --until results --wait 1",
    "--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --auto-play --until results --wait 1",
};
/// These pages lie over the main menu until their rewards are taken.
constexpr const char *TAKE_AWARD =
                         "--click btnTakeLevelUpAward --click btnTakeLevelUpAward --click btnTakeLevelUpAward",
                     *TAKE_DAY = "--click btnReceiveRegularBonus --wait 3";

/// A soldier of the last group, whose battles bring levels.
constexpr const char* PROFILE = R"({"Experience": 90011, "LastLevelUpAward": 14, "CurrentTank": 10, "Rozar": {"10": {
    "tankId": 10, "awaitedModule": "None", "moduleReadyTime": 0, "camouflageId": 0, "decalId": 0, "battlesCount": 0,
    "ownedCamouflages": [], "ownedDecals": [],
    "moduleLevels": {"Reloader": 0, "Armor": 0, "Cannon": 0, "Engine": 0, "Tracks": 0}}}})";

// One device folder outlives all the kills, and profile is the copy that Audit last read from it.
// ChooseSteps decides by that copy, so Audit has to run between two games.
struct RandomKill : testing::Test, Stage {
    const int seed = Setting("KILL_SEED", 1), kills = Setting("KILLS", 0);

    // The rules are complete before they go into settings.json, because Audit opens the same
    // folder with them: the game's server and the test's must work by the same ones.
    RandomKill() {
        rules.Set("rewards", Json::Object({{"isQuiet", false}}));
        rules.Edit("newProfile").Merge(Json::Parse(PROFILE));
        rules.Merge(Ledger::Rules());
        rules.Merge(Json::Parse(R"({"options": {"GameData": {"battleDuration": 40}}})"));
        Json settings = resources.ReadJson("server/veteran.json");
        settings.Set("server", rules);
        settings.Edit("preferences").Set("IsRightPanelOpen", true);
        engine::WriteFile(device.path / "settings.json", settings.ToText());
        Audit();
    }

    // The steps are split at white space, so no argument among them may contain a space. The
    // --read in front prints the menu once before the steps begin.
    Program Play(const std::string& steps) {
        std::vector<std::string> arguments{"--headless", "--fast",     "--data",
                                           device.path,  "--settings", device.path / "settings.json"};
        std::istringstream words("--until menu --wait 1 --read " + steps);
        for (std::string word; words >> word;) arguments.push_back(word);
        return Program("client", arguments);
    }

    std::string ChooseSteps() {
        // With 14 as LastLevelUpAward, the award is due as soon as the curve gives level 15 for
        // the experience.
        const bool isAwardDue = profile["LastLevelUpAward"].IntegerOr(0) <
                                LevelCurve::LevelForExperience(int(profile["Experience"].IntegerOr(0)));
        if (isAwardDue) return TAKE_AWARD;
        if (profile["DailyBattleBonus"]["isAvailable"].BoolOr(false)) return TAKE_DAY;
        // The number runs from 2 to 12 and fills the {} of those entries that have one. Two of the
        // seven entries are the same battle, which doubles its chance.
        return engine::Replace(OCCUPATIONS[dice() % std::size(OCCUPATIONS)], "{}", std::to_string(2 + dice() % 11));
    }

    /// Opens the file of the game's own server, which does not run now.
    std::vector<std::string> Audit() {
        // A local object, gone before Audit returns and so before the next game starts on this
        // folder.
        backend::LocalServer server(device.path, {}, rules);
        std::vector<std::string> faults;
        server.Visit([&](backend::World& world) {
            Ledger::Open(world);
            faults = Ledger::Audit(world);
            // If there is no account 1 yet, profile keeps its former value.
            if (const auto player = world.accounts.FindById(1)) profile = player->profile;
        });
        return faults;
    }

    Json rules = resources.ReadJson("server/veteran.json")["server"], profile;
    ::TempFolder device;
    // seed is declared further up, so it already has its value here.
    std::mt19937 dice{std::mt19937::result_type(seed)};
};

}  // namespace

TEST_F(RandomKill, LosesNothingEarnedAndPaysNothingTwice) {
    constexpr int LONGEST_MILLISECONDS = 4000;
    if (kills == 0) GTEST_SKIP() << "KILLS says how often";
    for (int kill = 0; kill < kills && !HasFailure(); ++kill) {
        const std::string steps = ChooseSteps();
        const std::chrono::milliseconds moment(dice() % LONGEST_MILLISECONDS);
        Program game = Play(steps);
        // Waits for the menu, so that the random moment, 0 to 3999 ms, counts from there and not
        // from the start of the process.
        game.ReadAfter("page: ");
        std::this_thread::sleep_for(moment);
        // SIGKILL cannot be caught, so the game gets no chance to save or to close its file.
        game.End(SIGKILL);
        EXPECT_THAT(Audit(), testing::IsEmpty())
            << "seed " << seed << ", kill " << kill << " after " << moment.count() << " ms of " << steps;
    }

    // Play reads once by itself and these steps read again, hence the two ReadAfter calls: the
    // second gives the state after the wait.
    Program game = Play("--wait 5 --read");
    game.ReadAfter("player: ");
    const std::string shown = game.ReadAfter("player: ");
    EXPECT_EQ(game.End(), 0);
    EXPECT_THAT(Audit(), testing::IsEmpty()) << "seed " << seed;
    // If the folder does not exist, the error code keeps the iterator from throwing, and the loop
    // runs zero times.
    std::error_code absent;
    for (const auto& file : std::filesystem::directory_iterator(device.path / "purchases", absent))
        EXPECT_THAT(engine::ReadFile(file.path()).value(), testing::Not(testing::HasSubstr("PAID"))) << "seed " << seed;
    // profile comes from the Audit just above, so the screen is compared with the file: Gold 5000
    // there must appear as "gold=5000".
    for (const char* member : {"Experience", "Silver", "Gold"})
        EXPECT_THAT(shown,
                    testing::HasSubstr(fmt::format("{}={}", engine::ToLowerAscii(member), profile[member].ToText())))
            << "seed " << seed;
}
