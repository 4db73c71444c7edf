#include "Community.h"

using namespace backend;

namespace {

using BoardsOfServer = Community;

TEST_F(BoardsOfServer, ListALonePlayerUnderTheServersNameAndScore) {
    const Json stats = Boards();
    for (const char* period : {"week", "allTime"}) {
        EXPECT_EQ(stats[period].Size(), 1u) << "only the world";
        const Json& rows = stats[period]["world"]["leaderBoard"];
        EXPECT_EQ(Column(rows, "nickName") + Column(rows, "score") + Column(rows, "place"), R"("Recruit1"01)");
        EXPECT_EQ(rows[0uz]["lastActiveTime"], server.UnixTime());
    }
}

TEST_F(BoardsOfServer, HoldTheBestTwentyAndThenTheOwnRow) {
    AddAccounts(24, 100);
    Earn(25, 1);
    Json rows = Boards()["allTime"]["world"]["leaderBoard"];
    EXPECT_EQ(Column(rows, "id"), "25 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 1");
    EXPECT_EQ(rows[20]["place"], 25);

    Earn(1, 100);
    rows = Boards()["allTime"]["world"]["leaderBoard"];
    EXPECT_EQ(rows.Size(), 20u);
    EXPECT_EQ(rows[1]["id"], 1) << "a tie goes to the lower id";
}

TEST_F(BoardsOfServer, CountForTheWeekOnlyWhatWasEarnedInIt) {
    server.Configure(Json::Parse(R"({"newProfile": {"Experience": 5000}})"));
    Join(10);
    Earn(1, 70);
    EXPECT_EQ(Column(Boards()["week"]["world"]["leaderBoard"], "score"), "70 10");
    server.SetDaysAhead(7);
    const Json stats = Boards();
    EXPECT_EQ(Column(stats["week"]["world"]["leaderBoard"], "score"), "0 0");
    EXPECT_EQ(Column(stats["allTime"]["world"]["leaderBoard"], "score"), "5010 70");
}

struct WeeklyTournament : Community {
    void Fight(std::initializer_list<std::int64_t> ids) {
        for (const std::int64_t id : ids) server.Visit([id](World& world) { world.tournament.NoteEndedBattle(id); });
    }
    std::int64_t EndTime() { return caller.Post("/tournament/info")["endTime"].AsInteger(); }
    Json GoldOf(std::int64_t id) { return server.ProfileOf(id)["Gold"]; }
    /// What the first save of a run is told.
    Json Announced() { return caller.Save("{}", 100, 0)["data"]["weeklyAwards"]; }
};

TEST_F(WeeklyTournament, EndsNextMondayAtMidnight) {
    constexpr std::int64_t MONDAY = 2'000'419'200, WEEK_SECONDS = 604'800;  // 23 May 2033
    Wait(int(MONDAY - 1 - server.UnixTime()));
    EXPECT_EQ(EndTime(), MONDAY);
    Wait(1);
    EXPECT_EQ(caller.LogIn()["options"]["TournamentAwards"]["endTime"], MONDAY + WEEK_SECONDS);
}

TEST_F(WeeklyTournament, PaysTheFirstTenWhoFoughtOnceWhateverTheDateDoes) {
    AddAccounts(11, 100);
    Earn(1, 200);
    Fight({1, 3, 4, 10, 11});
    for (const int days : {7, 0, 7, 14, 3000}) {
        server.SetDaysAhead(days);
        caller.Post("/player/info");  // is refused, which must not undo the closing
        for (const auto& [id, gold] : {std::pair{1, 500}, {2, 0}, {3, 200}, {4, 50}, {10, 50}, {11, 0}})
            EXPECT_EQ(GoldOf(id), gold) << "player " << id << " after " << days;
    }
}

TEST_F(WeeklyTournament, PaysEachClanMemberWhoFought) {
    AddAccounts(4);
    server.Visit([](World& world) {
        const std::int64_t clan = world.clans.Create("Owls", "clan_2", 1);
        for (const int member : {2, 3}) world.clans.AddMember(clan, member);
        world.clans.Create("Larks", "clan_3", 5);
    });
    Fight({1, 3, 4, 5});
    server.SetDaysAhead(3000);
    const Json prizes = Announced();
    EXPECT_EQ(GoldOf(1), 500 + 200);
    EXPECT_EQ(GoldOf(2), 0);
    EXPECT_EQ(GoldOf(3), 200 + 200);
    EXPECT_EQ(GoldOf(5), 0) << "no fighter stands below";
    EXPECT_EQ(prizes.Size(), 2u);
    EXPECT_EQ(Column(prizes["clans"], "place") + Column(prizes["clans"], "name"), R"(1"Clans")");
    EXPECT_EQ(prizes["clans"][0uz]["price"]["value"], 200);
}

TEST_F(WeeklyTournament, IsToldOfWithTheNextSaveAndAtEachStartUntilThePlayerHasTakenNote) {
    caller.Save("{}", 100, 0);
    AddAccounts(1);
    Fight({1, 2});
    server.SetDaysAhead(7);
    const Json profile = caller.Save("{}", 101, 100)["data"];
    EXPECT_EQ(profile["Gold"], 500);
    const Json prize = profile["weeklyAwards"]["world"][0uz];
    EXPECT_EQ(prize["place"], 1);
    EXPECT_TRUE(caller.Save("{}", 102, 101)["data"].IsNull()) << "told twice in a run";

    EXPECT_EQ(Announced()["world"][0uz]["id"], prize["id"]);
    caller.Post("/player/notification/callback", {{"id", prize["id"].ToText()}, {"button", "OK"}});
    EXPECT_TRUE(Announced().IsNull());
}

TEST_F(WeeklyTournament, DoesNotTellAnOldGameOfAPrizeForever) {
    caller.Save("{}", 100, 0);
    AddAccounts(1);
    Fight({1, 2});
    server.SetDaysAhead(7);
    for (int start = 0; start < 3; ++start) EXPECT_FALSE(Announced().IsNull());
    EXPECT_TRUE(Announced().IsNull()) << "it never says that the player has taken note";
}

TEST_F(WeeklyTournament, CountsABattleThatWasEndedAndNoneThatWasLeft) {
    BareClient leaver = Join();
    AddAccounts(1);
    Fight({3});
    const engine::WebForm start{{"json", R"({"mapId": 1, "tank": {"tankId": 1}})"}};
    server.Configure(
        Json::Parse(R"({"options": {"Maps": [{"mapId": 1, "isEnabled": true, "mapLevel": 1, "fuelRequired": 1}]}})"));
    ASSERT_EQ(leaver.Post("/battle/start", start)["status"], 1);
    leaver.Save("{}", 100, 0);
    const std::string battleId = caller.Post("/battle/start", start)["battleId"].ToText();
    caller.Post("/battle/events", {{"battleId", battleId}, {"events[]", R"({"path": "/battle/end", "eventId": 1})"}});
    server.SetDaysAhead(7);
    EndTime();
    EXPECT_EQ(GoldOf(1), 500);
    EXPECT_EQ(GoldOf(2), 0);
}

TEST_F(WeeklyTournament, ThatBreaksOffWhileClosingPaysEachPrizeOnce) {
    AddAccounts(2);
    Fight({1, 2, 3});
    server.Visit([](World& world) {
        world.database.Run(
            "CREATE TRIGGER failure BEFORE UPDATE ON accounts WHEN new.id = 2 BEGIN SELECT raise(FAIL, 'cut'); END");
    });
    server.SetDaysAhead(7);
    for (int request = 0; request < 2; ++request) EXPECT_EQ(caller.Post("/tournament/info")["status"], 1);
    EXPECT_EQ(Logged("ending what is over"), 1);
    EXPECT_EQ(GoldOf(1), 0);

    LocalServer restarted(DataFolder(), {}, {}, 7);
    restarted.Visit([](World& world) { world.database.Run("DROP TRIGGER failure"); });
    caller.TurnTo(restarted.ClientSettings());
    EndTime();
    EXPECT_EQ(GoldOf(1), 500);
    EXPECT_EQ(GoldOf(2), 300);
}

TEST_F(WeeklyTournament, PaysAVeteranSilentlyUnlessAPrizeIsDue) {
    const auto configure = [&](const char* file) {
        server.Configure(Json::Parse(*engine::ReadFile(engine::Resources::FindFolder() / "server" / file))["server"]);
    };
    configure("veteran.json");
    AddAccounts(1);
    Fight({1, 2});
    server.SetDaysAhead(7);
    EXPECT_TRUE(Announced().IsNull());
    EXPECT_EQ(GoldOf(1), 500);

    configure("prize-due.json");
    const Json profile = Join().Save("{}", 100, 0)["data"];
    EXPECT_EQ(Column(profile["weeklyAwards"]["world"], "place"), "1");
    EXPECT_EQ(profile["Gold"], 5500);
}

}  // namespace
