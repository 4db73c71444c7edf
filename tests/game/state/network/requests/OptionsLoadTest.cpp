#include "game/common/localization/Localizer.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/OptionsLoadRequestWrapper.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Servers.h"

using namespace engine;
using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using backend::Fault;
using Novaru::MessageBox::MessageBox;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

constexpr const char* OPTIONS = "/options/load";

/// A wrapper that has loaded nothing yet, in a game whose server is chosen.
struct OptionsLoad : Game {
    OptionsLoad() {
        RunUntil([this] { return Get<Localizer>().Loaded(); });
        wrapper.CriticalError = On([this](const std::string& text) { shown.push_back(text); });
        wrapper.ShowPlayerBannedWindow =
            On([this](const Exceptions::PlayerBannedException& ban) { shown.push_back(ban.what()); });
    }

    bool Load() {
        const bool isLoaded = Await(wrapper.ReceiveServerDataAsyncWithRetry({}), 200).has_value();
        RunFrames(3);
        return isLoaded;
    }
    int Tries() { return server.Count(OPTIONS) - std::exchange(_counted, server.Count(OPTIONS)); }
    void OfferProxy(const std::string& address) {
        const Proxy::CountryProxyConfig config(address, "", {}, {});
        Get<Proxy::NetworkProxy>().Update({.detectedCountryCode = "ZZ",
                                           .allProxyConfigs = Proxy::ProxyConfigs{{"ZZ", config}},
                                           .isAutoTunnelAllowed = true,
                                           .isUseReverseProxies = false});
        Get<Proxy::NetworkProxy>().SetUserChoice({});
    }
    std::string Text(std::string_view key) { return Get<Localizer>().GetText(key); }
    bool ShowsCannotConnect() {
        return MessageBox::IsShown() && MessageBox::Instance->Data().text == Text("MB_CannotConnectToServer");
    }

    OptionsLoadRequestWrapper& wrapper = Until("options").services.Create<OptionsLoadRequestWrapper>();
    const std::vector<AppInitialFlags>& failures =
        Record(Get<AppInitial>().ChangeFlagsRX(AppInitialFlags::OptionsLoadFail));
    std::vector<std::string> shown;

private:
    int _counted = server.Count(OPTIONS);
};

TEST(OptionsLoad, DescribesTheDeviceAndTriesOnceAtFirstButFiveTimesLater) {
    OptionsLoad game;
    game.server.Script(OPTIONS, Fault::Deploy().Times(5));
    EXPECT_FALSE(game.Load());
    EXPECT_EQ(game.Tries(), 1);
    EXPECT_TRUE(game.Load());
    EXPECT_EQ(game.Tries(), 5);

    const auto request = game.server.Received(OPTIONS).back();
    EXPECT_EQ(Json::Parse(request.Field("SystemInfo")).Size(), 12u);
    EXPECT_THAT(*request.headers.Find("User-Agent"), testing::MatchesRegex("Marrowgate/[0-9.]+ \\w+/[0-9.]+"));
}

TEST(OptionsLoad, ShowsEachFailureInItsOwnWay) {
    const std::tuple<Fault, std::vector<std::string>, bool> cases[] = {
        {Fault::Drop(), {}, true},
        {Fault::Status(404), {}, true},
        {Fault::Status(503), {"ServerUnavailable"}, true},
        {Fault::MisSign(), {"ServerUnavailable"}, true},
        {Fault::Deploy(), {"ServerDeploy"}, false},
        {Fault::Status(429), {"TooManyNewAccounts"}, false},
        {Fault::Ban("Cheating"), {"Cheating"}, false},
    };
    for (auto [fault, shown, givesUp] : cases) {
        OptionsLoad game;
        game.server.Script(OPTIONS, fault);
        EXPECT_FALSE(game.Load());
        for (std::string& key : shown) key = key == "Cheating" ? key : game.Text(key);
        EXPECT_THAT(game.shown, ElementsAreArray(shown));
        EXPECT_EQ(game.ShowsCannotConnect(), givesUp);
        EXPECT_EQ(game.failures.size(), std::size_t(givesUp));
    }
}

TEST(OptionsLoad, IsAttemptedAgainThroughTheProxyThatAConnectionFailureSwitchesOn) {
    for (const auto& [atProxy, isLoaded] : {std::pair(Fault::Answer(R"({"status":1})"), true),
                                            std::pair(Fault::Drop(), false), std::pair(Fault::Status(404), false)}) {
        OptionsLoad game;
        OtherServer proxy(game.server);
        proxy.Script(proxy.ANY_PATH, atProxy);
        game.server.Script(OPTIONS, Fault::Drop());
        game.OfferProxy(proxy.Address());

        EXPECT_EQ(game.Load(), isLoaded);
        EXPECT_EQ(game.Tries(), 1);
        EXPECT_EQ(proxy.Count(game.server.Address() + OPTIONS), 1);
        EXPECT_EQ(game.ShowsCannotConnect(), !isLoaded);
        EXPECT_EQ(game.failures.size(), std::size_t(!isLoaded));
    }
}

TEST(OptionsLoad, GivesUpAfter35SecondsEvenWhileItIsQueued) {
    OptionsLoad game;
    game.server.Script("/player/log", Fault::Delay(100));
    game.Get<INetworkProcessor>().EnqueueRequest(NetworkRequest("/player/log", 3, 30));
    const double start = Time().scaled;
    EXPECT_FALSE(game.Load());
    EXPECT_NEAR(Time().scaled - start, 35, 0.5);
    EXPECT_EQ(game.Logged("Common timeout"), 1);
    EXPECT_TRUE(game.ShowsCannotConnect());
}

TEST(OptionsLoad, EndsWithoutAWordWhenItIsCancelledOrReplaced) {
    OptionsLoad game;
    game.server.Script(OPTIONS, Fault::Delay(10));
    CancelSource source;
    auto cancelled = game.wrapper.ReceiveServerDataAsyncWithRetry(source.Token());
    game.Run(1);
    source.Cancel();
    EXPECT_THROW(game.Await(std::move(cancelled)), Cancelled);

    auto replaced = game.wrapper.ReceiveServerDataAsyncWithRetry({});
    game.Run(1);
    EXPECT_TRUE(game.Load());
    EXPECT_FALSE(game.Await(std::move(replaced)));
    EXPECT_FALSE(MessageBox::IsShown());
    EXPECT_THAT(game.failures, ElementsAre());
}

}  // namespace
