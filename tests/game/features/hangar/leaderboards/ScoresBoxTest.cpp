#include "AtBoards.h"
#include "backend/World.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/hangar/leaderboards/AnimatedWindow.h"
#include "game/features/hangar/leaderboards/pages/FriendsScoresPage.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/Fuzz.h"

using namespace Novaru::Global::Messages;
using namespace testing;

namespace {
struct ScoresBox : AtBoards {
    static MenuBehaviour& Menu() { return Box().Owner().Below<MenuBehaviour>("playerMenuBehaviour"); }
    static bool IsMenuOpen() { return Menu().ContextMenu().IsShown(); }
    static Json Clans(int membersOfSecond) {
        return Json::Parse(fmt::format(R"({{"leaderBoard": [{{"id": 7, "name": "^cF00FOx", "membersCount": 1,
            "image": "../gold"}}, {{"id": 8, "name": "Full", "membersCount": {}}}]}})",
                                       membersOfSecond));
    }
};
}  // namespace

TEST_F(ScoresBox, MakesFriendsWithAnotherAccountOfTheServer) {
    Until("options");
    server.Visit([](backend::World& world) { world.accounts.Create("another device"); });
    Take("--until menu --click btnLeaders --click Player_2 --click AddRemoveFriends --click okButton");
    ASSERT_TRUE(FriendsManager::Instance->Friends().contains(2));
    EXPECT_FALSE(Box().FriendsScores().CheckIfAlreadyFriends(2)) << "who was only asked is no friend yet";
    server.Visit([](backend::World& world) { world.friendships.Set(1, 2, backend::Friendship::Accepted); });
    FriendsManager::Instance->ForceUpdateFriends();
    Run(1);
    EXPECT_TRUE(Box().FriendsScores().CheckIfAlreadyFriends(2));

    Take("--click Player_2");
    EXPECT_THAT(Read(), Contains("text: Remove friend"));
    Take("--click AddRemoveFriends --click Player_1");
    EXPECT_FALSE(FriendsManager::Instance->Friends().contains(2));
    EXPECT_THAT(Read(), AllOf(Contains("button: ProfileInfoButton"), Not(Contains("button: AddRemoveFriends"))));
    EXPECT_EQ(Logged("[ERROR]"), 0);
}

TEST_F(ScoresBox, OpensWhereThePlayerIsLowAndLeavesOutWhatIsNotThere) {
    ScriptBoards({{"world", Board(3, 2)}, {"region", Board(2, 1, "UNKNOWN")}, {"city", Board(12, 9, "Ulm")}});
    OpenBox();
    EXPECT_EQ(ShownPage(), "Content_week_city");
    EXPECT_EQ(Box().MyPlace(), 9);
    EXPECT_EQ(List().ContentLength(), 86 * 13 + 8 * 11);
    EXPECT_NEAR(ui::RectOf(Find("Player_1")).Middle().y, ui::RectOf(List().Owner()).Middle().y, 1);
    EXPECT_FALSE(Find("Player_1").Below("sprFlag")->IsActive());
    EXPECT_THAT(Read(), AllOf(Contains("text: Ulm"), Not(Contains("button: btnTournament"))));

    List().SetValue(.25f);
    Take("--click btnPreviousArea");
    EXPECT_EQ(ShownPage(), "Content_week_world");
    EXPECT_EQ(List().Value(), 0);
    EXPECT_THAT(Read(), AllOf(Contains("button: btnTournament"), Not(Contains("button: btnPreviousArea"))));
    Take("--click btnNextArea");
    EXPECT_EQ(List().Value(), .25f);
    Take("--click btnNextPeriod");
    EXPECT_EQ(ShownPage(), "Content_allTime_city");
    Take("--click btnNextPeriod");
    EXPECT_EQ(ShownPage(), "Content_week_city");
    Take("--click btnNextArea");
    EXPECT_EQ(ShownPage(), "friendsScores");
}

TEST_F(ScoresBox, OpensWithTheFriendsAmongWhomThePlayerIsLow) {
    ScriptBoards({{"world", Board(3, 2)}});
    Until("options");
    server.Visit([](backend::World& world) {
        for (int friends = 0; friends < 6; ++friends) {
            backend::Account account = world.accounts.Create(fmt::format("device {}", friends));
            account.profile.Set("Experience", 99'000'000);
            world.accounts.Store(account);
            world.friendships.Set(1, int(account.playerId), backend::Friendship::Accepted);
            world.friendships.Set(int(account.playerId), 1, backend::Friendship::Accepted);
        }
    });
    Take("--until menu");
    WaitForBox();
    Take("--wait 2 --click btnLeaders");
    EXPECT_EQ(ShownPage(), "friendsScores");
    Take("--click btnPreviousArea");
    FriendsManager::Instance->ForceUpdateFriends();
    Run(1);
    EXPECT_NE(ShownPage(), "friendsScores") << "the player has turned to another page";
}

TEST_F(ScoresBox, StaysOpenAfterADoubleClick) {
    Take("--until menu");
    WaitForBox();
    Tap("btnLeaders");
    RunFrames(6);
    auto& interface = Get<ui::Interface>();
    interface.Press(0, Find("btnLeaders").WorldPosition());
    interface.Release(0);
    Run(.5);
    EXPECT_TRUE(Box().Window().IsShowed());
    Take("--click btnLeaders --wait 1");
    EXPECT_FALSE(Box().Window().IsShowed());
}

TEST_F(ScoresBox, ItsMenuLiesOverTheTilesAndBackClosesOneAfterTheOther) {
    OpenBox();
    engine::SceneObject& row = Show("row size=20,20: TouchItem");
    row.SetWorldPosition({ui::RectOf(Find("btnArmory")).Middle(), 0});
    Tap(row);
    Menu().ShowContextMenu(*row.Get<ui::TouchItem>());
    row.DestroyNow();
    const engine::SceneObject& item = Find("ProfileInfoButton");
    EXPECT_EQ(Get<ui::Interface>().Find(ui::RectOf(item).Middle()), item.Get<ui::TouchItem>());

    RunFrames(2);
    Take("--hold Escape 0.1");
    EXPECT_FALSE(IsMenuOpen());
    EXPECT_TRUE(Box().Window().IsShowed());
    Take("--hold Escape 0.1");
    EXPECT_FALSE(Box().Window().IsShowed() || Novaru::MessageBox::MessageBox::IsShown());
    Take("--click btnLeaders --click btnSquad");
    EXPECT_FALSE(Box().Window().IsShowed());
    EXPECT_THAT(Read(), Contains("button: btnDissolve"));
    EXPECT_THAT(Take("--click btnSquad").Read(), Not(Contains("button: btnDissolve"))) << "its tile closes it, too";
    Take("--click btnSquad --hold Escape 0.1");
    EXPECT_THAT(Read(), AllOf(Not(Contains("button: btnDissolve")), Contains("page: MainMenu")));
    EXPECT_FALSE(Novaru::MessageBox::MessageBox::IsShown());
}

TEST_F(ScoresBox, ShowsHostileRowsAsPlainTextInTheirPlace) {
    Json world = Json::Parse(R"({"leaderBoard": [5, {"id": 2, "nickName": "^cF00Fred\nx", "countryCode": "../x"},
        {"id": 3, "nickName": "gone"}, {"id": 3, "nickName": "kept"}, {"id": 1, "nickName": "me", "score": 1234567}]})");
    world.Edit("leaderBoard").Add(Json::Object({{"id", 4}, {"nickName", std::string(5000, 'W')}}));
    ScriptBoards({{"world", world}, {"country", Json::Object()}});
    OpenBox();
    EXPECT_EQ(Logged("Can't get leaderboard for week - country"), 1);
    Take("--click btnPreviousArea");

    EXPECT_EQ(List().Content().Children().size(), 4u);
    EXPECT_EQ(LabelOf(Find("Player_2")), "1. ^^cF00Fred x");
    EXPECT_EQ(LabelOf(Find("Player_3")), "2. kept");
    EXPECT_THAT(Find("Player_2").Below<ui::Sprite>("sprFlag").ImageName(), HasSubstr("xx"));
    EXPECT_EQ(Find("Player_1").Below<ui::TextMesh>("scoreLabel").Text(), "1,234,567");
    EXPECT_THAT(LabelOf(Find("Player_4")), EndsWith("W…"));
    EXPECT_LE(Find("Player_4").Below("nameLabel")->Size().x, 290);

    Profile().SetPlayerName("Renamed");
    EXPECT_EQ(LabelOf(Find("Player_1")), "3. Renamed");
}

TEST_F(ScoresBox, StaysAwayAfterAnAnswerThatItCannotUse) {
    ScriptBoards({{"world", 5}});
    Take("--until menu --wait 1");
    EXPECT_EQ(Logged("Data is null"), 1);
    EXPECT_THAT(Read(), Not(Contains("button: btnLeaders")));
}

TEST_F(ScoresBox, IsNotOfferedToABeginnerWhoHasNeverToggledIt) {
    server.Configure(Json::Parse(R"({"options": {"HangarController": {"hideScoresTillLevel": 99}}})"));
    Take("--until menu");
    WaitForBox();
    EXPECT_THAT(Read(), Not(Contains("button: btnLeaders")));
    preferences.SetInt("ScoresBoxState", 1);
    Publish<ScoresBoxActivatedMessage>();
    EXPECT_THAT(Read(), IsSupersetOf({"button: btnLeaders", "button: Player_1"}));
}

TEST_F(ScoresBox, MakesWayForPagesMessagesAndTutorials) {
    const auto& displays = Heard<ChangeDisplayScoresMessage>();
    OpenBox();
    Take("--click btnSettings");
    EXPECT_EQ(preferences.GetInt("ScoresBoxState", -1), 0);
    ASSERT_EQ(displays.size(), 2u);
    EXPECT_TRUE(displays[0].IsDisplay && !displays[1].IsDisplay);

    using namespace Novaru::MessageBox;
    MessageBox::Show(MessageBoxType::Info, "News");
    GUIPager::ToMainMenu();
    EXPECT_FALSE(Box().Owner().IsActive());
    Take("--click okButton --click btnLeaders");
    EXPECT_THAT(Read(), Contains("button: Player_1"));

    Publish(ChangeElementStateRequestMessage{&Hangar(), {typeid(ScoresController)}, false});
    EXPECT_THAT(Read(), Each(AllOf(Ne("button: Player_1"), Ne("button: btnLeaders"))));
    Publish(ChangeElementStateRequestMessage{&Hangar(), {typeid(ScoresController)}, true});
    EXPECT_THAT(Read(), Contains("button: Player_1"));
}

TEST_F(ScoresBox, KeepsTheMenuOnTheScreenAndClosesItOutside) {
    OpenBox();
    const ui::Rect screen = Get<ui::Interface>().Extents();
    for (const glm::vec2& corner : {screen.min, screen.max, glm::vec2(screen.max.x, screen.min.y)}) {
        engine::SceneObject& row = Show("row size=20,20: TouchItem");
        row.SetWorldPosition({corner * .99f, 0});
        Tap(row);
        Menu().ShowContextMenu(*row.Get<ui::TouchItem>());
        const ui::Rect menu = ui::RectOf(Menu().ContextMenu().Background().Owner());
        EXPECT_TRUE(screen.Holds(menu.min) && screen.Holds(menu.max));
        row.DestroyNow();
    }

    Take("--drag 10");
    EXPECT_FALSE(IsMenuOpen());
    Take("--click Player_1");
    EXPECT_TRUE(IsMenuOpen());
    Take("--hold Escape 0.1");
    EXPECT_FALSE(IsMenuOpen());
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(ScoresBox, AppliesToAClanThatHasRoomAfterAsking) {
    server.Script("/player/addClanRequest", Fault::Answer(R"({"status": 1})"));
    ScriptBoards({{"clans", Clans(1000)}});
    OpenBox();
    EXPECT_EQ(Find("Clan_7").Below<ui::Sprite>("sprClanImage").ImageName(), "clan_1");
    Take("--click Clan_8");
    EXPECT_THAT(Read(), AllOf(Contains("button: ClanInfo"), Not(Contains("button: ClanJoin"))));
    std::string page;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { page = address; }));
    Take("--click ClanInfo").RunUntil([&] { return page.contains("searchClans/Full?"); });

    Take("--click Clan_7 --click ClanJoin --click btnNo");
    EXPECT_EQ(server.Count("/player/addClanRequest"), 0);
    Take("--click Clan_7 --click ClanJoin --click btnYes");
    EXPECT_EQ(server.Received("/player/addClanRequest").at(0).Field("clanId"), "7");
    EXPECT_THAT(Read(), Contains(HasSubstr("cF00FOx")));
    Take("--click okButton");
    EXPECT_THAT(Read(), Contains("button: CreateClan"));

    server.ClearScript();
    server.Script("/player/addClanRequest", Fault::Refuse(backend::Error::CLAN_PLAYER_ALREADY_ADDED_REQUEST));
    Take("--click Clan_7 --click ClanJoin --click btnYes");
    RunUntil(Novaru::MessageBox::MessageBox::IsShown);
    EXPECT_THAT(Read(), Contains("text: You have applied to this clan already."));
}

TEST_F(ScoresBox, LeavesNothingBehindWhenTheHangarGoesWhileItFills) {
    ScriptBoards({{"world", Board(200, 3)}});
    Take("--until menu");
    RunUntil([] { return ScoresController::Instance && Box().Owner().Below("Player_105"); });
    ASSERT_FALSE(Box().IsScoresReceived());
    Leave();
    EXPECT_FALSE(ScoresController::Instance || IFriendsPage::Current || ScoresPage::IsScrolling());
    ComeBackToMenu();
    WaitForBox();
    EXPECT_THAT(errors, IsEmpty());
}

FUZZ(ScoresAnswer, Fill,
     R"({"week": {"world": {"name": "W", "leaderBoard": [{"id": 1, "nickName": "a", "score": 5, "place": 1,
         "countryCode": "de", "isVip": true, "lastActiveTime": 7, "clan": {"id": 2}}, {"id": 2}]},
         "clans": {"leaderBoard": [{"id": 2, "name": "c", "image": "clan_2", "place": 2}]}}})") {
    static Game game;
    if (!ScoresController::Instance) game.Veteran().Take("--until menu --wait 1");
    const auto stats = engine::Json::TryParse(input);
    if (!stats) return;
    try {
        game.Await(ScoresController::Instance->ScoresReceived(*stats));
    } catch (const std::invalid_argument& failure) {
        EXPECT_STREQ(failure.what(), "Data is null");
    }
}
