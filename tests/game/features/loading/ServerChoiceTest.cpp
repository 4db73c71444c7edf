/*
 * Drives the server chooser from the measured list to a chosen home server, with one dead and one
 * live test server. The fixture replaces the server list and scripts a failing first probe before
 * a test calls Play. Tests then wait for the ping flag, tap buttons named after the server id, and
 * read labels or the server's request counts. Faults scripted later on the probe path queue behind
 * the fixture's own.
 */
#include "engine/input/Input.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/servers/PingIndicator.h"
#include "game/features/loading/servers/ServerChooser.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Loading;
using backend::Fault;
using engine::Json;

namespace {
struct ServerChoice : testing::Test, Game {
    using Game::Run;

    ServerChoice() {
        ListOnly(*this, {ServerEntry("dead", DEAD_ADDRESS), ServerEntry("alive", server.Address())});
        // One failed probe must not spoil the measuring: "alive" still has to end with a number in
        // milliseconds.
        server.Script("/options/photon", Fault::Status(503).Times(1));
    }
    bool IsShown() { return scenes.Root().GetBelow<ServerChooser>()->IsChooseServerVisible(); }
    void WaitForButtons() {
        // The chooser can be on screen before the pings are in, so its visibility alone is not
        // enough to wait for.
        RunUntil([&] { return IsShown() && Get<AppInitial>().HasAny(AppInitialFlags::PingsUpdated); });
        Run(1);
    }
    std::string PingOf(const std::string& id) { return Find("btnServer_" + id).Below<ui::TextMesh>("lblPing").Text(); }
    void TapAndWait(std::string_view name) {
        Tap(name);
        Run(1);
    }
};
}  // namespace

TEST_F(ServerChoice, ThePlayerPicksUntilAServerDeliversTheOptions) {
    Play("manual").Run(10);
    EXPECT_TRUE(IsShown()) << "the social platform is settled at once";
    WaitForButtons();
    EXPECT_FALSE(NovaruSplashScreen::IsShowed());
    // The flag also comes when a server has given no answer. "dead" then keeps its calculating
    // text but can still be tapped.
    EXPECT_EQ(PingOf("dead"), "ping calculating");
    EXPECT_THAT(PingOf("alive"), testing::MatchesRegex("ping [0-9]+ ms"));

    Tap("btnServer_dead");
    RunUntil([] { return Novaru::MessageBox::MessageBox::IsShown(); });
    WaitForButtons();
    TapAndWait("okButton");
    // Coming back after the failure must not add the two buttons again, which would make four
    // children.
    EXPECT_EQ(Find("btnServer_alive").Parent()->Children().size(), 2);

    Tap("btnServer_alive");
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Until("options").Get<ServerSelectionService>().HomeServerId(), "alive");
}

TEST_F(ServerChoice, NoButtonAnswersBeforeTheServersAreMeasured) {
    // The fixture's 503 is used up first, then the probes hang for ten seconds, so the tap one
    // second later falls before the measuring is done.
    server.Script("/options/photon", Fault::Delay(10));
    Play("manual").Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(
        Novaru::Global::Messages::AfterSocialPlatformDefinedMessage{});
    Run(1);
    TapAndWait("btnServer_alive");
    EXPECT_TRUE(IsShown());
    EXPECT_THROW(Find("btnConnectionIssues"), std::exception) << "the country has no proxy";
}

TEST_F(ServerChoice, TheProxyChoiceAppliesWhenItsWindowClosesAndTheServersAreMeasuredAnew) {
    // The proxy of "dead" leads to the live server, so a ping for "dead" at the end shows that the
    // probe went through the proxy.
    const Json mapping = Json::Object({{"serverShortId", "dead"}, {"endpointWeb", server.Address()}});
    OfferProxies(*this, Json::Object({{"reverseProxies", Json::Array({mapping})}}));
    LayOver(*this, "proxy", Json::Object({{"isUseReverseProxies", true}}));
    Play("manual");
    WaitForButtons();
    const auto label = [&] { return Find("btnConnectionIssues").Below<ui::TextMesh>("label").Text(); };
    EXPECT_EQ(label(), Get<Localizer>().GetText("lblConnectionIssues_Q"));

    const int probes = server.Count("/options/photon");
    for (const char* button : {"btnConnectionIssues", "btnProxyOff", "btnProxyAuto", "btnProxyClose"})
        TapAndWait(button);
    EXPECT_EQ(server.Count("/options/photon"), probes) << "nothing has changed";

    for (const char* button : {"btnConnectionIssues", "btnProxyOn"}) TapAndWait(button);
    EXPECT_EQ(Find("btnProxyOn").Get<ui::Button>()->Kind(), "paper");
    // The button shows the new choice at once, but the proxy stays off until Back closes the
    // window.
    EXPECT_FALSE(Get<Proxy::NetworkProxy>().IsEnabled());
    engine::Input::Current().Player().Tap("Back");
    RunUntil([&] { return Get<Proxy::NetworkProxy>().IsEnabled(); });
    EXPECT_EQ(PingOf("alive"), "ping calculating");
    WaitForButtons();
    EXPECT_THAT(PingOf("dead"), testing::EndsWith(" ms"));
    EXPECT_EQ(label(), Get<Localizer>().GetText("lblNetworkCompatibility"));
}

TEST(PingIndicator, IsGreenUpTo200MillisecondsAndKeepsItsLookForNoPing) {
    Stage stage;
    auto& object = stage.Show("ping: PingIndicator\n  sprite: Sprite\n  text: Text");
    // The same indicator takes the four pings in turn: the first 0 leaves the initial image, 200
    // is still green, 201 turns red and the last 0 keeps that red.
    for (const auto& [ping, image] :
         {std::pair(0, "btnBlack_v2"), {200, "btn_green"}, {201, "btn_red"}, {0, "btn_red"}}) {
        object.Get<PingIndicator>()->SetPing(ping);
        EXPECT_EQ(object.Below<ui::Sprite>("sprite").Image()->name, image) << ping;
    }
}
