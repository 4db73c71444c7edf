/*
 * Checks which social network counts as the player's identity, how logins and logouts change it,
 * and when social actions are reported to the server. Two fake networks are added to the session
 * of a running game; the tests raise their events, mostly let the game run a little, and then look
 * at SocialSettings, the active scene or the requests that the server counted. The last tests take
 * prices, the registry and some buttons on their own, without those networks.
 */
#include "game/features/social/session/SocialSession.h"

#include "engine/graphics/Screen.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/features/battle/hud/Fullscreen.h"
#include "game/features/social/buttons/FbLoginButton.h"
#include "game/features/social/buttons/SocialButton.h"
#include "game/features/social/session/Socials.h"
#include "game/state/profile/SocialAction.h"
#include "support/FakeNetwork.h"
#include "support/Game.h"

using namespace Novaru::Social;
using engine::On;

namespace {

struct SocialIdentity : testing::Test, Game {
    using Game::Run;

    // The networks below are already built when this body runs, so they can be added here, once
    // the game has got as far as its options.
    SocialIdentity() {
        Until("options");
        session.AddService(vk);
        session.AddService(ok);
    }

    SocialSession& session = Get<SocialSession>();
    FakeNetwork vk, ok{SocialPlatform::Odnoklassniki};
};

TEST_F(SocialIdentity, IsTheLaterLoginUntilAnyNetworkLogsOut) {
    vk.FinishLogin();
    ok.FinishLogin();
    RunFrames(2);
    EXPECT_TRUE(SocialSettings::PlatformOdnoklassniki());
    EXPECT_EQ(&SocialSettings::GetSocialService(), &ok);
    EXPECT_EQ(scenes.ActiveName(), "") << "outside the hangar a login reloads nothing";

    // The current identity is ok, yet the logout of vk, the earlier login, ends it as well and
    // sends the game to the loading scene.
    vk.Logout();
    RunFrames(2);
    EXPECT_FALSE(SocialSettings::IsLoggedIn());
    // There is still a service to ask after the logout; it just has an empty uid.
    EXPECT_EQ(SocialSettings::GetSocialService().Uid(), "");
    EXPECT_EQ(scenes.ActiveName(), "LoadingScene");
}

TEST_F(SocialIdentity, ChangesWithoutEndingABattle) {
    vk.BecomeCurrent();
    // With a battle scene active the same logout clears the identity but must leave the scene
    // alone.
    scenes.Load("scnb_Marrowgate_1", engine::Template::FromText("battle", "ground"));
    RunFrames(2);
    vk.Logout();
    RunFrames(2);
    EXPECT_FALSE(SocialSettings::IsLoggedIn());
    EXPECT_EQ(scenes.ActiveName(), "scnb_Marrowgate_1");
}

TEST_F(SocialIdentity, IsSettledWhenTheUsableNetworksAreReadyAndNoneIsLoggingIn) {
    Run(1);
    // Lowered by hand, so that the checks below see whether this round of events raises it again.
    session.AfterWebPlatformDefinedSent = false;
    vk.BecomeCurrent();
    ok.InitializationFinished.Raise(ok, SocialInitializationState::Success);
    EXPECT_FALSE(session.AfterWebPlatformDefinedSent);

    // A failed start settles the matter too: vk leaves the available services, and nothing more
    // has to be waited for.
    vk.InitializationFinished.Raise(vk, SocialInitializationState::Error);
    EXPECT_TRUE(session.AfterWebPlatformDefinedSent);
    EXPECT_EQ(std::ranges::count(SocialSettings::AvailableSocialServices(), engine::Ref<ISocialService>(&vk)), 0);
}

TEST_F(SocialIdentity, ReportsOnlyActionsThatItKnows) {
    // The capital letter makes this an unknown action, so only "shared" reaches the server and the
    // count is one.
    session.ReportSocialActivity("Joined");
    session.ReportSocialActivity("shared");
    Run(1);
    ASSERT_EQ(server.Count("/player/socialActivity"), 1);
    EXPECT_EQ(server.Received("/player/socialActivity").back().Field("action"), "shared");
}

TEST_F(SocialIdentity, RepeatsARefusedReportOnlyAfterTheNextLogin) {
    const auto triesOf = [&](const backend::Fault& fault) {
        // Clearing the script first lets each call meet only its own fault, and the difference of
        // the counts leaves out requests of earlier calls.
        server.ClearScript();
        server.Script("/player/socialActivity", fault);
        const int before = server.Count("/player/socialActivity");
        session.ReportSocialActivity(SocialAction::joined);
        Run(5);
        return server.Count("/player/socialActivity") - before;
    };
    const auto refusal = backend::Fault::Refuse(backend::Error::INTERNAL_INVALID_PARAMETERS);
    // A 503 is not final, so the same action is sent again by the next call. The refusal is: the
    // third call sends nothing until a login, or a change of account, makes the action new again.
    EXPECT_GT(triesOf(backend::Fault::Status(503)), 0);
    EXPECT_GT(triesOf(refusal), 0) << "the server was not reached";
    EXPECT_EQ(triesOf(refusal), 0);
    vk.FinishLogin();
    EXPECT_GT(triesOf(refusal), 0);
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::AccountChangedMessage{});
    EXPECT_GT(triesOf(refusal), 0) << "another account has done nothing yet";
}

TEST_F(SocialIdentity, ShowsOnTheShareButtonWhichTicksOffAPost) {
    auto& object = Show("share: Common/ShareButton");
    RunFrames(2);
    EXPECT_FALSE(object.IsActive());
    ok.FinishLogin();
    // No frame runs between the login and this check, so the button must appear with the login
    // itself.
    EXPECT_TRUE(object.IsActive());
    EXPECT_EQ(object.Below<ui::Sprite>("icon").ImageName(), "linkPanelok");

    int calls = 0;
    const auto& check = object.Below<ui::Sprite>("successCheck");
    object.Get<SocialButton>()->ActivateSuccessForTime(5, On([&] { ++calls; }));
    // The tick outlasts the five seconds asked for: it is still whole after 6.8 seconds and gone
    // after 7.2. The callback belongs to its end and comes once.
    Run(6.8);
    EXPECT_EQ(check.Shown().max.x, 1);
    EXPECT_EQ(calls, 0);
    Run(0.4);
    EXPECT_EQ(check.Shown().max.x, 0);
    EXPECT_EQ(calls, 1);
}

TEST(SocialPieces, APriceIsWrittenInItsCurrencysWay) {
    // The dollar sign stands before the number without a space, the other currencies after it with
    // one. Whole prices have no decimals, and 2.5 keeps its fraction.
    EXPECT_EQ((SocialPrice{1, SocialCurrency::Dollar}.PriceString()), "$1");
    EXPECT_EQ((SocialPrice{10, SocialCurrency::Vote}.PriceString()), "10 голосов");
    EXPECT_EQ((SocialPrice{2.5, SocialCurrency::Ok}.PriceString()), "2.5 ОК");
}

TEST(SocialPieces, TheRegistryKeepsTheFirstEntryOfAName) {
    Stage stage;
    // Facebook is registered before the test begins, so this entry is turned down and logged.
    EXPECT_FALSE(Socials::Core::RegisterNetwork("Facebook", std::make_shared<Socials::All>()));
    EXPECT_TRUE(stage.Logged("Social network 'Facebook' already registered"));
    EXPECT_TRUE(Socials::Core::RegisterNetwork("All", std::make_shared<Socials::All>()));
    // A new name goes to the end, although the alphabet would put "All" first.
    EXPECT_THAT(Socials::Core::RegisteredKeys(), testing::ElementsAre("Facebook", "GooglePlay", "All"));
}

TEST(SocialPieces, HideWhatIsNotForThisBuildOrMode) {
    Game game;
    auto& root = game.Load(R"(root: AndroidMarket amazonObjects=other googlePlayObjects=own, FbLoginButton
  other
  own
  activateGO
  btnFullscreen: Fullscreen)");
    game.RunFrames(2);
    // Of the two shop branches only the one in googlePlayObjects stays. activateGO waits for the
    // login button's activate mode.
    for (const char* hidden : {"other", "activateGO", "btnFullscreen"}) EXPECT_FALSE(root.Child(hidden)->IsActive());
    EXPECT_TRUE(root.Child("own")->IsActive());
    root.Get<FbLoginButton>()->SetIsActivateMode(true);
    EXPECT_TRUE(root.Child("activateGO")->IsActive());

    auto& screen = engine::Screen::Current();
    auto& button = *root.Child("btnFullscreen")->Get<Fullscreen>();
    // The button's object is hidden, but its component can still be called and switches the screen
    // both ways; leaving full screen gives 960 by 600.
    button.ChangeState();
    EXPECT_TRUE(screen.IsFullScreen());
    button.ChangeState();
    EXPECT_FALSE(screen.IsFullScreen());
    EXPECT_EQ(screen.Size(), glm::ivec2(960, 600));
}

}  // namespace
