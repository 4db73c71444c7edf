#include "AtBoards.h"
#include "backend/World.h"
#include "engine/graphics/Screen.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/social/ScreenshotSharing.h"
#include "support/FakeNetwork.h"

using namespace testing;

namespace {
struct TournamentPages : AtBoards {};
}  // namespace

TEST_F(TournamentPages, ListThePrizesOfTheAreaWithThePlaceAndTheTimeLeft) {
    server.Configure(Json::Parse(R"({"options": {"TournamentAwards": {"country": [
        {"place": 0, "price": {"value": 1, "currency": "Gold"}},
        {"place": 1, "price": {"value": 2500, "currency": "Silver"}}]}}})"));
    ScriptBoards({{"world", Board(7, 7)}, {"country", Board(2, 0, "Peru")}});
    OpenBox();
    Take("--click btnNextPeriod --click btnTournament");
    EXPECT_THAT(Read(), IsSupersetOf({"page: WeeklyAwardsInfo", "text: Tournament: World", "text: Your place: 7",
                                      "text: Place 4 - 10"}));
    EXPECT_NE(Text("tournament/lblTimer"), "");

    Take("--click btnOk --click btnLeaders --click btnNextArea --click btnTournament");
    EXPECT_THAT(Read(), AllOf(IsSupersetOf({"text: Peru", "text: Place 1", "text: 2,500"}),
                              Each(AllOf(Ne("text: Place 2"), Not(HasSubstr("Your place"))))));
}

TEST_F(TournamentPages, AskForTheNextEndAtMostEveryTenSeconds) {
    OpenBox();
    const std::int64_t end = std::exchange(Get<GameData>().weeklyTournamentEndTime, 1);
    server.Script("/tournament/info", Fault::Answer(R"({"status": 1})").Times(1));
    Run(9);
    EXPECT_EQ(server.Count("/tournament/info"), 1);
    Run(4);
    EXPECT_EQ(server.Count("/tournament/info"), 2);
    EXPECT_EQ(Get<GameData>().weeklyTournamentEndTime, end);
}

TEST_F(TournamentPages, LeaveNoRowsOfAWeekThatIsOver) {
    ScriptBoards({{"world", Board(3, 2)}});
    OpenBox();
    Take("--click btnNextPeriod");
    EXPECT_THAT(Read(), Contains(HasSubstr("P103")));
    const std::string page = ShownPage();
    Get<GameData>().weeklyTournamentEndTime = 1;
    Run(4);
    EXPECT_EQ(ShownPage(), page);
    EXPECT_THAT(Read(), Each(Not(HasSubstr("P103"))));
    Take("--click btnNextPeriod");
    EXPECT_THAT(Read(), Each(Not(HasSubstr("P103"))));
}

TEST_F(TournamentPages, PresentEachPrizeOnce) {
    Play("hangar");
    Profile().weeklyAwardsDict = Json::Parse(R"({
        "region": [{"place": 2, "name": "Alsace", "price": {"value": 12000, "currency": "Silver"}}, {"place": 0}],
        "world": [{"place": 5, "name": "World", "price": {"value": 50, "currency": "Gold"}}]})");
    Take("--until menu");
    EXPECT_THAT(Read(), IsSupersetOf({"page: WeeklyAwards", "text: Tournament: World", "text: Place 5", "text: 50"}));
    FakeNetwork network;
    network.BecomeCurrent();
    Find("btnTakeAward").Parent()->Below("btnShare")->SetActive(true);
    Take("--click btnShare");
    EXPECT_THAT(network.posts, SizeIs(1));
    Take("--click btnTakeAward");
    EXPECT_THAT(Read(), IsSupersetOf({"text: Alsace", "text: Place 2", "text: 12,000"}));
    Take("--click btnTakeAward");
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_EQ(Profile().weeklyAwardsDict.Size(), 0u);
}

TEST_F(TournamentPages, TellOfAPrizeThatWasWonWhileTheGameWasOpen) {
    server.Configure(Json::Parse(R"({"options": {"TournamentAwards": {"isAnnounced": true}}})"));
    Play("menu");
    server.Visit([](backend::World& world) {
        backend::Account winner = world.accounts.FindById(1).value();
        winner.profile.Set("weeklyAwards", Json::Parse(R"({"world": [{"place": 3, "name": "World", "id": -2,
                                                                      "price": {"value": 250, "currency": "Gold"}}]})"));
        world.accounts.Store(winner);
    });
    Profile().SaveToServer();
    Run(2);
    EXPECT_THAT(Read(), IsSupersetOf({"page: WeeklyAwards", "text: Place 3", "text: 250"}));
    Profile().SaveToServer();
    EXPECT_TRUE(server.ProfileOf(1).Has("weeklyAwards"));
    Take("--wait 2 --click btnTakeAward --wait 1");
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_FALSE(server.ProfileOf(1).Has("weeklyAwards"));
}

TEST_F(TournamentPages, PostOnceHoweverOftenShareIsPressed) {
    OpenBox();
    Take("--click btnTournament");
    FakeNetwork network;
    network.BecomeCurrent();
    auto& button = WeeklyAwardsInfo::Instance->Owner().Below<ui::TouchItem>("btnShare");
    button.Owner().SetActive(true);
    bool isGreyInPicture = true;
    engine::Screen::Current().readPixels =
        engine::On([&](std::vector<std::uint32_t>&) { isGreyInPicture = !button.IsEnabled(); });

    Take("--click btnShare");
    EXPECT_FALSE(isGreyInPicture);
    button.Owner().Get<ScreenshotSharing>()->Share("again");
    RunFrames(2);
    EXPECT_THAT(network.posts, ElementsAre(HasSubstr("world tournament")));
    EXPECT_FALSE(button.IsEnabled());
    network.answerPost(false);
    RunFrames(2);
    EXPECT_TRUE(button.IsEnabled());
    EXPECT_THAT(Read(), Contains("text: Your picture was not posted."));
}
