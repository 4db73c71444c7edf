#include "game/features/hangar/socials/email/GameAccount.h"

#include "backend/World.h"
#include "engine/crypto/Password.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/social/session/SocialSession.h"
#include "game/features/squads/IBattleDeparture.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/config/GameData.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/tweens/TweenBase.h"
#include "platform/Browser.h"
#include "support/BrowserTab.h"
#include "support/FakeNetwork.h"
#include "support/Game.h"

using backend::Fault;
using engine::Json;
using Novaru::MessageBox::MessageBox;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* LOGIN = "/player/login";

/// The veteran, who is player 1, on the page. Player 2 is a beginner with the address "b@example.com".
struct GameAccountPage : testing::Test, Game {
    using Game::Run;

    GameAccountPage() {
        Veteran().Take("--until menu --click btnSettings --click btnSocials --click btnOpenGameAccount");
        server.Visit([this](backend::World& world) {
            backend::Account other = world.accounts.Create("elsewhere");
            other.profile = resources.ReadJson("server/profile.json");
            other.profile.Merge(
                Json::Parse(R"({"Gold": 123, "Email": "b@example.com", "EULA": true, "NickEntered": true,
                "CompletedTutorials": {"battleTutorial": true, "enterName": true}})"));
            world.accounts.Store(other);
            world.logins.Store({other.playerId, "b@example.com", engine::HashPassword("hunter22")});
        });
    }
    void RegisterVeteran() {
        server.Visit([](backend::World& world) { world.logins.Store({1, "a@example.com", "salt:hash"}); });
    }
    void LogIn(std::string_view password = "hunter22") {
        Take(fmt::format("--click email --type b@example.com --click password --type {} --click btnLogin", password));
    }
    static std::string Message() { return MessageBox::IsShown() ? MessageBox::Instance->Data().text : ""; }
    ProfileInfo& Profile() { return Get<ProfileInfo>(); }
};

TEST(EmailAddress, NeedsAnAtAndADotAndHasNoBlankCommaOrCyrillicLetter) {
    for (const char* good : {"a@b.c", "A.B@c.d.e", "ä@@b..c"}) EXPECT_TRUE(GameAccount::IsMailValid(good)) << good;
    for (const char* bad : {"", "a.b@c", "@b.c", "a@.c", "a@b.", "a b@c.d", "a,b@c.d", "Ё@b.c", "a@b.рф"})
        EXPECT_FALSE(GameAccount::IsMailValid(bad)) << bad;
}

TEST_F(GameAccountPage, RegistersTheAddressOrSaysWhyNot) {
    for (const auto& [email, reason] : {std::pair{"a@example", "not valid"}, {"B@example.com", "already"}}) {
        Take(fmt::format("--click email --type {} --click btnRegister", email));
        RunUntil(MessageBox::IsShown);
        EXPECT_THAT(Message(), HasSubstr(reason));
        Take("--click okButton");
    }
    Find("email").Get<ui::TextInput>()->SetText(" a@example.com ");
    Take("--click btnRegister");
    EXPECT_THAT(Message(), HasSubstr("No e-mail will be sent"));
    Take("--click okButton");
    EXPECT_THAT(Read(), Contains("page: MainMenu"));
    EXPECT_EQ(Profile().PlayerEmail(), "a@example.com");

    std::string opened;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { opened = address; }));
    Take("--click btnSettings --click btnSocials --click btnOpenGameAccount --click btnResetPassword");
    RunUntil([&] { return !opened.empty(); });
    EXPECT_THAT(BrowserTab(*this).Open(opened).body, HasSubstr("a@example.com"));
}

TEST_F(GameAccountPage, SendsNoLoginWithoutAPasswordAndExplainsARefusal) {
    Take("--click email --type b@example.com");
    Tap("btnLogin");
    EXPECT_TRUE(Find("password").Get<NV::TweenBase>()->IsTweenInProgress());
    EXPECT_FALSE(Find("email").Get<NV::TweenBase>()->IsTweenInProgress());
    Run(1);
    EXPECT_EQ(server.Count(LOGIN), 0);

    for (const auto& [password, reason] : {std::pair{"hunter23", "password is wrong"}, {"hunter22", "Register"}}) {
        LogIn(password);
        RunUntil(MessageBox::IsShown);
        EXPECT_THAT(Message(), HasSubstr(reason));
        Take("--click okButton");
    }
    EXPECT_THAT(Read(), Contains("text: ••••••••"));
    EXPECT_FALSE(Logged("hunter2"));

    LogIn("hunter24");
    RunUntil(MessageBox::IsShown);
    server.Visit(
        [](backend::World& world) { EXPECT_EQ(world.logins.Of(2).wrongPasswords, 2) << "retries count once"; });
}

TEST_F(GameAccountPage, TakesNothingOfOneAccountIntoTheOther) {
    RegisterVeteran();
    FakeNetwork network;
    Get<SocialSession>().AddService(network);
    network.BecomeCurrent();
    BattleStatistics::OverallBattleStats()["BattlesCount"] = 40;
    BattleStatistics::Set("ProperEndBattle", 1);
    Profile().socialActivity = {Novaru::Social::SocialAction::joined};
    server.Script(LOGIN, Fault::Delay(1).Times(1));
    server.Configure(Json::Parse(R"({"moderators": [2], "options": {"AdsServices": {"ApplovinMax": {}}}})"));
    EXPECT_TRUE(Get<GameData>().adsFree);

    LogIn();
    RunUntil([&] { return server.Count(LOGIN) == 1; });
    static_cast<void>(FriendsManager::Instance->AddToFriends({.Id = 3}));
    Take("--wait 2 --until hangar --wait 5");
    EXPECT_EQ(server.Count("/player/addFriend"), 0) << "the other account has not asked";
    EXPECT_FALSE(network.IsLoggedIn());
    EXPECT_EQ(Profile().profileId, 2);
    EXPECT_EQ(SquadFacade::MyPlayer()->ID, 2);
    EXPECT_EQ(Profile().Gold(), 123);
    EXPECT_EQ(Profile().PlayerPrivilege(), ProfileInfo::PlayerPrivileges::Moderator);
    EXPECT_FALSE(Get<GameData>().adsFree);
    EXPECT_FALSE(Profile().IsTutorialAccomplished(Tutorials::buyCamouflage));
    EXPECT_TRUE(Profile().socialActivity.empty());
    EXPECT_EQ(BattleStatistics::BattlesCount(), 0);
    EXPECT_EQ(BattleStatistics::Counted("ProperEndBattle"), 0) << "it would earn him an achievement";
    EXPECT_FALSE(FriendsManager::Instance->Friends().contains(1));

    EXPECT_EQ(server.ProfileOf(2)["CompletedTutorials"]["buyCamouflage"], false) << "as the new hangar has saved it";
    EXPECT_THAT(server.ProfileOf(1)["OverallBattleStatisticsJson"].AsString(), HasSubstr(R"("BattlesCount":40)"));
}

TEST_F(GameAccountPage, LeavesTheOldAccountWhatWasChangedWhileASaveWasOnItsWay) {
    RegisterVeteran();
    server.Script("/player/save", Fault::Delay(10).Times(1));
    Profile().SaveToServer();
    Run(.1);
    Profile().isInvert = true;
    LogIn();
    EXPECT_EQ(server.Count(LOGIN), 0);
    Take("--wait 12 --until hangar --wait 2");
    EXPECT_EQ(Profile().profileId, 2);
    EXPECT_EQ(server.ProfileOf(1)["Invert"], true);
}

TEST_F(GameAccountPage, AsksBeforeItLeavesWhatCannotBeSaved) {
    RegisterVeteran();
    server.Script("/player/save", Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
    for (const char* answer : {"btnNo", "btnYes"}) {
        EXPECT_EQ(server.Count(LOGIN), 0);
        LogIn();
        RunUntil(MessageBox::IsShown);
        EXPECT_THAT(Message(), HasSubstr("could not be saved"));
        Take(fmt::format("--click {} --wait 1", answer));
    }
    Take("--until hangar");
    EXPECT_EQ(Profile().profileId, 2);
}

TEST_F(GameAccountPage, LogsInOnlyOnceAPurchaseHasArrivedInTheAccountThatPaid) {
    RegisterVeteran();
    server.Script("/billing/rustore/purchase/validate", Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
    GUIPager::ToMainMenu();
    Take("--click btnBank --click novaru.550_gold --click btnStorePay --wait 2");
    GUIPager::SetActivePage("GameAccount");
    LogIn();
    RunUntil(MessageBox::IsShown);
    EXPECT_THAT(Message(), HasSubstr("still on its way"));
    EXPECT_EQ(server.Count(LOGIN), 0);

    server.ClearScript();
    Take("--click okButton");
    LogIn();
    Take("--wait 8 --until hangar --wait 2");
    EXPECT_EQ(Profile().Gold(), 123);
    EXPECT_EQ(server.ProfileOf(1)["Gold"], 5550);
}

TEST_F(GameAccountPage, LeavesAPaymentWithoutAVerdictToTheAccountThatPaidWhenTheDeviceIsMoved) {
    server.Script("/billing/rustore/purchase/validate", Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
    GUIPager::ToMainMenu();
    Take("--click btnBank --click novaru.550_gold --click btnStorePay --wait 2");
    const auto goldAfterMoveTo = [this](int playerId) {
        server.Visit([&](backend::World& world) {
            world.accounts.MoveDevice(Get<Novaru::Core::Network::NetworkData>().SessionToken(), "", playerId);
        });
        server.ClearScript();
        Profile().SaveToServer();
        Take("--wait 8 --until hangar --wait 12");
        return Profile().Gold();
    };
    EXPECT_EQ(goldAfterMoveTo(2), 123);
    EXPECT_EQ(goldAfterMoveTo(1), 5550);
}

TEST_F(GameAccountPage, StaysAndTakesNoSecondLoginNorABattleWhileOneIsOnItsWay) {
    FakeNetwork network;
    Get<SocialSession>().AddService(network);
    network.BecomeCurrent();
    server.Script(LOGIN, Fault::Delay(5).Times(1));
    LogIn("hunter23");
    RunUntil([&] { return server.Count(LOGIN) == 1; });
    Find("btnLogin").Get<ui::TouchItem>()->Click();
    Tap("btnBack");
    Take("--hold Escape 0.1");
    IBattleDeparture::Current->FollowCaptain(701);
    Run(1);
    EXPECT_EQ(GUIPager::ActivePageName(), "GameAccount");
    EXPECT_FALSE(IBattleDeparture::Current->IsBattleEntering());

    RunUntil(MessageBox::IsShown);
    EXPECT_THAT(Message(), HasSubstr("password is wrong"));
    server.Visit([](backend::World& world) { EXPECT_EQ(world.logins.Of(2).wrongPasswords, 1); });
}

TEST_F(GameAccountPage, LearnsAtOnceOfALoginWhoseAnswerIsLost) {
    RegisterVeteran();
    server.Script(LOGIN, Fault::Drop());
    LogIn();
    Take("--wait 6 --until hangar");
    EXPECT_EQ(Message(), "");
    EXPECT_EQ(Profile().Gold(), 123);
    EXPECT_FALSE(server.ProfileOf(2)["CompletedTutorials"]["buyCamouflage"].BoolOr(false));
    EXPECT_EQ(server.ProfileOf(1)["Gold"], 5000);
    for (const auto& report : server.Received("/player/log")) EXPECT_THAT(report.body, Not(HasSubstr("hunter22")));
    EXPECT_FALSE(Logged("hunter22"));
}

TEST_F(GameAccountPage, IsNotLeftBeforeItIsKnownWhoseSessionALoginWithoutAnAnswerHasLeft) {
    RegisterVeteran();
    server.Script(LOGIN, Fault::Drop());
    server.Script("/player/save", Fault::Delay(0).Times(1));
    server.Script("/player/save", Fault::Drop().Times(3));
    LogIn();
    RunUntil(MessageBox::IsShown);
    EXPECT_THAT(Message(), HasSubstr("connection to the server failed"));
    Take("--click okButton --wait 6 --until hangar");
    EXPECT_EQ(Profile().Gold(), 123);
}

TEST_F(GameAccountPage, StaysAndReportsAProfileThatItCannotLoad) {
    server.Script(LOGIN, Fault::Answer(R"({"status": 1, "token": "s3cret", "profile": {"data": {}}})"));
    LogIn();
    EXPECT_THAT(Read(), Contains("page: GameAccount"));
    EXPECT_TRUE(Logged("GameAccount OnLoginResult: Can't load profile"));
    const auto report = server.Received("/player/log").back();
    EXPECT_EQ(report.Field("action"), "loadFailed");
    EXPECT_THAT(report.Field("response"), testing::AllOf(HasSubstr("profile"), Not(HasSubstr("s3cret"))));
}

}  // namespace
