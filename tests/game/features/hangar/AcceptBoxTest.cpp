/*
 * Brings up the terms of use over the hangar and leaves them by each way out: accepting, reading
 * on, and quitting with or without a change of mind. The set-up marks the terms as not accepted
 * and publishes the server's message to that effect, which makes the box appear. The tests then
 * tap its buttons by name and look at the profile, the server and the page.
 */
#include "game/features/hangar/terms/AcceptBox.h"

#include "engine/input/Input.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Browser.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;

namespace {
struct TermsOfUse : testing::Test, Game {
    void SetUp() override {
        Play("hangar").Run(2);
        NovaruSplashScreen::SetActive(false);
        Get<ProfileInfo>().SetIsEULAaccepted(false);
        Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(FromResponseMessage{FromRM_PlayerEulaNotAccepted{}});
        ASSERT_TRUE(AcceptBox::IsShown());
    }
};
}  // namespace

TEST_F(TermsOfUse, AreAcceptedOnlyWithTheToggleOn) {
    auto& accepted = Heard<EULAAcceptedMessage>();
    // The toggle starts switched on, so this first tap turns it off and the accept button must do
    // nothing.
    Tap("acceptCheckbox");
    Tap("acceptButton");
    EXPECT_FALSE(Get<ProfileInfo>().IsEULAaccepted());

    Tap("acceptCheckbox");
    Tap("acceptButton");
    // Acceptance goes through the server, so the profile is looked at once the request has been
    // counted.
    RunUntil([this] { return server.Count("/player/eula/accept") == 1; });
    EXPECT_TRUE(Get<ProfileInfo>().IsEULAaccepted() && !AcceptBox::IsShown());
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    EXPECT_EQ(accepted.size(), 1u);
}

TEST_F(TermsOfUse, CanBeReadAndAreBackWhenThePlayerDoesNotQuit) {
    std::string opened;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { opened = address; }));
    Tap("btnPrivacy");
    EXPECT_THAT(opened, testing::EndsWith("/en/privacy"));

    Tap("buttonQuit");
    // The terms make way for the question whether to quit.
    EXPECT_FALSE(scenes.Find("acceptButton"));
    Tap("btnNo");
    RunFrames();
    // The toggle has not been touched and is still on, so one tap is enough.
    Tap("acceptButton");
    EXPECT_FALSE(AcceptBox::IsShown());
}

TEST_F(TermsOfUse, LeadOutOfTheGameByTheHangarsWay) {
    Tap("buttonQuit");
    Tap("btnYes");
    RunFrames();
    EXPECT_TRUE(IsQuitting());
    EXPECT_EQ(Logged("[QuitGame] QuitGameAsync started"), 1);
}
