#include "../lobby/InHangar.h"
#include "game/features/hangar/statistics/PlayerInfo.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"

using namespace testing;
using backend::Fault;

namespace {
struct StatisticsPages : InHangar {
    StatisticsPages() { Veteran().Take("--until menu"); }
    void ScriptProfile(std::string_view player) {
        server.Script("/player/info", Fault::Answer(fmt::format(R"({{"status": 1, "player": {}}})", player)).Times(1));
    }
};
}  // namespace

TEST_F(StatisticsPages, ShowTheOwnTotalsAndTheWayToTheClans) {
    BattleStatistics::OverallBattleStats().Set("TotalGivenDemage", 123456);
    BattleStatistics::OverallBattleStats().erase("TotalHits");
    Take("--click btnStatistics");
    EXPECT_EQ(Text("ownStatistics/givenDamage"), "123,456");
    EXPECT_EQ(Text("ownStatistics/hits"), "No data");
    EXPECT_THAT(Read(), AllOf(Contains("text: Join a clan"), Not(Contains("button: btnRating"))));
    Profile().SetClan(NV::Models::Clan{.Id = 3});
    EXPECT_THAT(Read(), Contains("text: My clan"));

    Take("--hold Return 0.1");
    Get<GameData>().rules.accountManagementMinLevel = 99;
    Take("--click btnStatistics");
    EXPECT_THAT(Read(), Not(Contains("button: btnClans")));
}

TEST_F(StatisticsPages, ShowAProfileUnderTheNameThatWasAskedFor) {
    ScriptProfile(R"({"id": 9, "nickName": "Other", "experience": 2000000000, "country": "Peru", "tanks": [1, "2", 777],
        "clan": {"name": "Foxes"}, "battleStats": {"battlesCount": 1200, "totalHits": null}})");
    PlayerInfo::Instance->Show(5, "Ann");
    RunUntil([] { return Page() == "PlayerInfo"; });
    EXPECT_THAT(Read(), AllOf(IsSupersetOf({"text: Ann", "text: Offline", "text: Peru", "text: [Foxes]", "text: 1200",
                                            "button: btnFriend"}),
                              Not(Contains("button: btnUnfriend"))));
    EXPECT_THAT(Text("tanksValueLabel"), MatchesRegex("[^,]+,[^,]+"));
    EXPECT_EQ(Text("hitsValueLabel"), "No data");
    EXPECT_EQ(Text("regionValueLabel"), "No data");
    Take("--click btnFriend");
    EXPECT_EQ(server.Received("/player/addFriend").at(0).Field("playerId"), "5");
}

TEST_F(StatisticsPages, ShowThatAProfileIsOnItsWay) {
    server.Script("/player/info", Fault::Delay(3).Times(1));
    const auto isWaiting = [] { return NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed(); };
    PlayerInfo::Instance->Show(1, "Ann");
    Run(1);
    EXPECT_TRUE(isWaiting());
    RunUntil([] { return Page() == "PlayerInfo"; });
    Run(0.1);
    EXPECT_FALSE(isWaiting());
}

TEST_F(StatisticsPages, LeaveOpenWhatThePlayerHasGoneOnTo) {
    ScriptProfile("{}");
    Run(.5);  // the buttons take presses by then
    PlayerInfo::Instance->Show(5, "Ann");
    Take("--click btnSettings --wait 1");
    EXPECT_EQ(server.Count("/player/info"), 1);
    EXPECT_EQ(Page(), "Settings");
}

TEST_F(StatisticsPages, UnfriendThePlayerOnThePageWhenALaterRequestFails) {
    ScriptProfile(R"({"isFriend": true})");
    server.Script("/player/info", Fault::Answer(R"({"status": 1})"));
    server.Script("/player/removeFriend", Fault::Answer(R"({"status": 1, "stats": []})"));
    PlayerInfo::Instance->Show(5, "Ann");
    PlayerInfo::Instance->Show(6, "Bob");
    RunUntil([&] { return server.Count("/player/info") == 2; });
    Take("--click okButton --click btnUnfriend");
    EXPECT_EQ(server.Received("/player/removeFriend").at(0).Field("playerId"), "5");
    EXPECT_THAT(Read(), IsSupersetOf({"text: Ann", "button: btnFriend"}));
    EXPECT_EQ(Text("levelValueLabel"), "");
}
