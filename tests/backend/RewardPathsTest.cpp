#include <set>

#include "Customer.h"

using engine::Json;

namespace {

constexpr const char* TAKE_DAY = "/player/getDailyBattleBonus";
constexpr const char* TAKE_TASK = "/dailyTasks/receive/reward";
constexpr const char* TRAINED = R"({"CompletedTutorials":{"battleTutorial":true,"buyCamouflage":true}})";

struct RewardPaths : Customer {
    /// The first save of that day.
    Json Visit(int day) {
        server.SetDaysAhead(day);
        const Json answer = caller.Post("/player/save", BareClient::SaveForm("{}", savedAt + 1, savedAt));
        ++savedAt;
        return answer["profileChanges"];
    }
    void OpenCalendar() {
        Give(TRAINED);
        Give(R"({"RewardState":{"battles":3}})");
        Visit(0);
    }
    std::string Calendar() {
        const Json state = Profile()["DailyBattleBonus"];
        EXPECT_NE(state["isAvailable"], Profile()["DailyBonusIsObtained"]);
        return fmt::format("day {} missed {}{}", state["day"].ToText(), state["missed"].ToText(),
                           state["isAvailable"].AsBool() ? " waits" : "");
    }
    void SetTasks(std::initializer_list<std::pair<const char*, int>> goals) {
        Json tasks = Json::Array();
        for (const auto& [action, amount] : goals)
            tasks.Add(Json::Parse(fmt::format(
                R"({{"slotIndex":{},"action":"{}","amount":{},"progress":0,"reward":{{"base":{{"value":7,"currency":"Silver"}}}}}})",
                tasks.Size(), action, amount)));
        Give(fmt::format(R"({{"DailyTasks":{{"tasks":{}}}}})", tasks.ToText()));
    }
    std::vector<std::int64_t> Progress() {
        std::vector<std::int64_t> counts;
        for (const Json set = Profile()["DailyTasks"]; const Json& task : set["tasks"].Items())
            counts.push_back(task["progress"].AsInteger());
        return counts;
    }
    void FinishTasks() {
        Json set = Profile()["DailyTasks"];
        for (Json& task : set.Edit("tasks").EditItems()) task.Set("progress", task["amount"]);
        Give(Json::Object({{"DailyTasks", set}}).ToText());
    }
    Json Collect(int slot) { return caller.Post(TAKE_TASK, {{"slot", std::to_string(slot)}}); }
    std::pair<std::int64_t, std::int64_t> Money() {
        return {Profile()["Gold"].AsInteger(), Profile()["Silver"].AsInteger()};
    }

    std::int64_t savedAt = 0;
};

using GoldAndSilver = std::pair<std::int64_t, std::int64_t>;

TEST_F(RewardPaths, TheCalendarOpensAfterTheLessonAndThreeBattlesBeyondTheTutorial) {
    Visit(0);
    SetTasks({{"kill", 9}});
    Fight({R"("path":"/battle/kill","experience":5)"});
    EXPECT_THAT(Progress(), testing::ElementsAre(0));

    Give(TRAINED);
    for (int battle = 0; battle < 3; ++battle) {
        EXPECT_FALSE(Visit(0).Has("DailyBattleBonus"));
        EXPECT_EQ(caller.Post(TAKE_DAY)["profileChanges"]["DailyBonusIsObtained"], true);
        Fight({});
    }
    Give(R"({"CompletedTutorials":{"buyCamouflage":false}})");
    EXPECT_FALSE(Visit(0).Has("DailyBattleBonus"));
    Give(TRAINED);
    EXPECT_EQ(Visit(0)["DailyBattleBonus"]["isAvailable"], true);
}

TEST_F(RewardPaths, TheCalendarMovesOnOnlyAfterATakenDay) {
    struct Step {
        int day;
        const char* state;
        bool takes;
    };
    OpenCalendar();
    for (const Step& step : {Step{0, "day 1 missed 0 waits", true},
                             {1, "day 2 missed 0 waits", false},
                             {2, "day 2 missed 1 waits", true},
                             {0, "day 2 missed 1", true},  // the date goes back
                             {2, "day 2 missed 1", false},
                             {6, "day 3 missed 4 waits", true},
                             {7, "day 1 missed 0 waits", false},
                             {3650, "day 1 missed 0 waits", false}}) {
        Visit(step.day);
        EXPECT_EQ(Calendar(), step.state) << step.day;
        if (step.takes) caller.Post(TAKE_DAY);
    }
    EXPECT_EQ(std::pair(Money(), Profile()["Consumables"]["1"]["count"]), std::pair(GoldAndSilver(0, 5800), Json(4)));
}

TEST_F(RewardPaths, TheDaysOneRewardIsPaidOnceAndItsExtraOnlyAfterAVideo) {
    OpenCalendar();
    Give(R"({"VipExpiration":2140000000})");
    server.SetDaysAhead(1);  // no save has turned the day
    for (int take = 0; take < 2; ++take) caller.Post(TAKE_DAY, {{"isAdsWatched", "1"}});
    EXPECT_EQ(caller.Post("/player/getDailyBonus")["profileChanges"]["Silver"], 6600);
    for (int take = 0; take < 2; ++take) {
        Give(R"({"RewardState":{"isVideoWatched":true}})");
        EXPECT_EQ(caller.Post(TAKE_DAY, {{"isAdsWatched", "1"}})["profileChanges"]["Silver"], 7000);
    }

    Visit(1);
    EXPECT_EQ(caller.Post("/player/getDailyBonus")["profileChanges"]["Silver"], 7500);
    caller.Post(TAKE_DAY);
    EXPECT_EQ(std::pair(Profile()["Consumables"].Size(), Profile()["DailyBonusIndex"]), std::pair(0uz, Json(1)));
}

TEST_F(RewardPaths, AUselessRentBecomesSilver) {
    OpenCalendar();
    const auto take = [&](int day) {
        Give(fmt::format(R"({{"DailyBattleBonus":{{"day":{},"isAvailable":true}}}})", day));
        return caller.Post(TAKE_DAY)["profileChanges"]["Rozar"]["1"];
    };
    const std::int64_t firstEnd = take(3)["ownedCamouflages"][0]["deathTime"].AsInteger();
    EXPECT_EQ(take(3)["ownedCamouflages"][0]["deathTime"], firstEnd + 172'800);
    EXPECT_EQ(take(6)["ownedDecals"].Size(), 0u);  // a weapon for level 2
    Give(R"({"Rozar":{"1":{"ownedCamouflages":[{"id":1,"lifetime":9999,"deathTime":9000000000}]}}})");
    take(3);
    take(99);
    EXPECT_EQ(Money(), GoldAndSilver(0, 5000 + 2 * 48 * 15));
}

TEST_F(RewardPaths, EachDayDealsThreeDifferentTasksThatHeCanDoAndThreeKindsOfQuest) {
    std::set<std::string> allActions, allTypes;
    for (int day = 0; day < 40; ++day) {
        Visit(day);
        const Json profile = Profile();
        std::set<std::string> actions, types;
        for (const Json& task : profile["DailyTasks"]["tasks"].Items()) actions.insert(task["action"].AsString());
        for (const Json& entry : profile["Quests"].Items()) types.insert(entry["quest"]["type"].AsString());
        EXPECT_EQ(std::pair(actions.size(), types.size()), std::pair(3uz, 3uz));
        EXPECT_EQ(profile["DailyTasks"]["expirationTime"], profile["NextDayServerTime"]);
        allActions.merge(actions);
        allTypes.merge(types);
    }
    EXPECT_EQ(allTypes.size(), 4u);
    EXPECT_GE(allActions.size(), 10u);
    for (const char* action : {"useConsumable", "buyDecal", "buyFuel"}) EXPECT_FALSE(allActions.contains(action));
}

TEST_F(RewardPaths, AnotherTaskTakesThePlaceOfOneThatIsNoLongerDealt) {
    Visit(0);
    SetTasks({{"kill", 6}, {"buyFuel", 1}, {"move", 9}});
    const Json tasks = Visit(0)["DailyTasks"]["tasks"];
    std::set<std::string> actions;
    for (const Json& task : tasks.Items()) actions.insert(task["action"].AsString());
    EXPECT_THAT(actions, testing::AllOf(testing::SizeIs(3), testing::Contains("kill"), testing::Contains("move"),
                                        testing::Not(testing::Contains("buyFuel"))));
    EXPECT_EQ(std::pair(tasks[1]["slotIndex"], tasks[1]["progress"]), std::pair(Json(1), Json(0)));
}

TEST_F(RewardPaths, BattlesAndShopsCountForTheTasks) {
    OpenCalendar();
    SetTasks({{"kill", 2},
              {"revenge", 9},
              {"shoot", 99},
              {"move", 999},
              {"earnExperience", 99},
              {"useConsumable", 9},
              {"earnHeal", 9},
              {"fly", 1},
              {"buyCamouflage", 5},
              {"buyDecal", 5},
              {"buyModule", 5},
              {"buyFuel", 5}});
    const std::string kill = R"("path":"/battle/kill","experience":10,"victimId":-7)";
    const Json changes = Fight(
        {R"("path":"/battle/death","killerId":-7)", kill, kill, kill, R"("path":"/battle/assistKill","experience":12)",
         R"("path":"/battle/takeItem","item":"Experience","amount":5)", R"("path":"/battle/takeItem","item":"Health")",
         R"("path":"/battle/useConsumable","consumableId":1,"stats":{"shoots":40,"odometer":250.7})"})
        ["profileChanges"];
    EXPECT_TRUE(changes.Has("DailyTasks") && changes.Has("Quests"));

    Give(R"({"Gold":50,"Experience":600})");
    caller.Post("/shop/buyCamouflage", {{"tankId", "1"}, {"camouflageId", "1"}});
    for (const char* id : {"1", "2"}) caller.Post("/shop/buyDecal", {{"tankId", "1"}, {"decalId", id}});
    caller.Post("/shop/buyModule", {{"tankId", "1"}, {"module", "Armor"}});
    for (int time = 0; time < 2; ++time) caller.Post("/shop/buyFullFuel");
    EXPECT_THAT(Progress(), testing::ElementsAre(2, 1, 40, 250, 34, 1, 1, 0, 1, 1, 1, 1));
}

TEST_F(RewardPaths, TasksPayOnceInThreeSetsADayAndWhatIsLeftAtTheTurn) {
    Visit(0);
    for (int set = 0; set < 3; ++set) {
        EXPECT_EQ(Collect(0)["error"], 8000);
        FinishTasks();
        for (int slot = 0; slot < 3; ++slot) {
            EXPECT_EQ(caller.Post(TAKE_TASK)["error"], 8000);
            EXPECT_EQ(Collect(slot)["status"], 1);
        }
        for (const int slot : {0, 3, -1}) EXPECT_EQ(Collect(slot)["error"], 8000);
        EXPECT_EQ(caller.Post(TAKE_TASK)["profileChanges"]["DailyTasks"]["rewardCount"], set + 1);
    }
    EXPECT_EQ(caller.Post(TAKE_TASK)["error"], 8000);
    EXPECT_EQ(Money(), GoldAndSilver(3 * 40, 5000 + 3 * 1800));

    Visit(1);
    FinishTasks();
    Collect(0);
    EXPECT_EQ(Visit(2)["DailyTasks"]["rewardCount"], 0);
    EXPECT_EQ(Money(), GoldAndSilver(160, 5000 + 4 * 1800));
}

TEST_F(RewardPaths, ATaskThatAVipHasFinishedPaysAVipAlsoMonthsLater) {
    OpenCalendar();
    Give(fmt::format(R"({{"VipExpiration":{},"DailyTasks":{{"tasks":[{{"slotIndex":0,"action":"buyFuel","amount":1,
        "progress":0,"reward":{{"base":{{"value":7,"currency":"Silver"}},"vip":{{"value":900,"currency":"Silver"}}}}}}]}}}})",
                     server.UnixTime() + DAY));
    Give(R"({"Gold":50,"Fuel":1})");
    caller.Post("/shop/buyFullFuel");
    const std::int64_t silver = Money().second;
    Visit(90);
    EXPECT_EQ(Money().second, silver + 900);
}

TEST_F(RewardPaths, ABattleCompletesOneQuestAndTheChainAddsGold) {
    OpenCalendar();
    const std::string quest =
        R"({"quest":{"name":"EarnedHeals","amount":2,"reward":{"value":300},"rewardVip":{"value":450}}})";
    Give(fmt::format(R"({{"Quests":[{0},{0}]}})", quest));
    const std::string heal = R"("path":"/battle/takeItem","item":"Health")";
    const auto income = [&](std::size_t heals) {
        const Json stats = Fight(std::vector(heals, heal))["stats"];
        EXPECT_EQ(std::tuple(stats["questSilverBase"], stats["questSilverVIP"], stats["questGold"]),
                  std::tuple(stats["silverBase"], stats["silverVIP"], stats["gold"]));
        return fmt::format("{} {} {}", stats["silverBase"].ToText(), stats["silverVIP"].ToText(),
                           stats["gold"].ToText());
    };
    for (const auto& [heals, paid] :
         {std::pair{1uz, "0 0 0"}, {1, "0 0 0"}, {4, "300 450 0"}, {2, "300 450 3"}, {2, "0 0 0"}})
        EXPECT_EQ(income(heals), paid);
    EXPECT_EQ(Money(), GoldAndSilver(3, 5600));
}

TEST_F(RewardPaths, LevelsArePaidOneAtATimeOrByAQuietServerWithTheBattle) {
    server.Configure(Json::Parse(R"({"options":{"GameData":{"levelUpAwardCoeffGold":1.5}}})"));
    Give(R"({"Experience":1000,"Fuel":1})");
    for (const int level : {2, 3, 3})
        EXPECT_EQ(caller.Post("/player/getLevelUpAward")["profileChanges"]["LastLevelUpAward"], level);
    EXPECT_EQ(std::pair(Money(), Profile()["Fuel"].AsDouble()), std::pair(GoldAndSilver(3 + 5, 7500), 10.0));

    server.Configure(Json::Parse(R"({"rewards":{"isQuiet":true}})"));
    OpenCalendar();
    Give(R"({"Experience":2500})");
    EXPECT_EQ(Fight({})["profileChanges"]["LastLevelUpAward"], 5);
    Visit(1);
    EXPECT_EQ(Calendar(), "day 2 missed 0");
}

TEST_F(RewardPaths, SixtyDaysWithGapsRestartsAndLostAnswersPayWhatWasShown) {
    Give(R"({"Experience":600,"LastLevelUpAward":2})");
    OpenCalendar();
    const Json options = caller.LogIn()["options"], days = options["DailyBattleBonus"]["days"];
    GoldAndSilver shown = Money();
    const auto note = [&](const Json& price) {
        (price["currency"] == "Gold" ? shown.first : shown.second) += price["value"].IntegerOr(0);
    };
    std::size_t sizeAfterTwoWeeks = 0;
    for (int day = 0; day < 60; ++day) {
        if (day > 14 && (day % 11 == 0 || day % 13 < 2)) continue;
        if (day % 3 == 0) caller.LogIn();
        Visit(day);
        FinishTasks();
        const Json profile = Profile();
        note(days[std::size_t(profile["DailyBattleBonus"]["day"].AsInteger() - 1)]["money"]);
        for (const Json& task : profile["DailyTasks"]["tasks"].Items()) note(task["reward"]["base"]);
        note(options["DailyTasks"]["Reward"]);
        for (int attempt = 0; attempt <= day % 2; ++attempt) {  // the first answer is lost
            caller.Post(TAKE_DAY);
            Collect(day % 3);
        }
        if (day % 5 == 1) Visit(day - 1);
        if (day == 14) sizeAfterTwoWeeks = profile.ToText().size();
    }
    Visit(60);
    EXPECT_EQ(Money(), shown);
    EXPECT_LT(Profile().ToText().size(), sizeAfterTwoWeeks + 200);
}

}  // namespace
