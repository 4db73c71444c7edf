#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;

TEST(ColdStart, TheNextStartReturnsToTheSameServerAndAccount) {
    const TempFolder device;
    std::string deviceId;
    {
        Game first(device.path);
        first.Play("options");
        EXPECT_THAT(first.errors, testing::IsEmpty());
        EXPECT_EQ(first.Get<ServerSelectionService>().HomeServerId(), "local");
        deviceId = first.Get<ProfileInfo>().AppGuid();
        ASSERT_NE(deviceId, "");
    }

    Game second(device.path);  // its server has another port than the cached list says
    second.Until("options");
    EXPECT_EQ(second.server.Count("/options/photon"), 0);
    EXPECT_EQ(second.server.Received("/options/load").at(0).Field("device"), deviceId);
    EXPECT_EQ(second.Get<ProfileInfo>().AppGuid(), deviceId);
}

TEST(ColdStart, EvenADebugLogShowsNeitherTokenNorDeviceId) {
    Game game;
    platform::Build().isDebug = true;
    game.Until("options");
    EXPECT_GT(game.Logged("Saving server selection context data: "), 0);
    EXPECT_EQ(game.Logged(game.Get<ProfileInfo>().AppGuid()), 0);
    EXPECT_EQ(game.Logged(game.Get<NetworkData>().SessionToken()), 0);
}

TEST(ColdStart, AServerThatGivesNoOptionsDoesNotBecomeHome) {
    Game game;
    game.server.Script("/options/load", backend::Fault::Status(404));
    game.Until("manual");
    EXPECT_FALSE(game.Get<ServerSelectionService>().IsHomeServerSet());
    EXPECT_FALSE(game.Get<ServerSelectionService>().IsLastServerSet());
}

TEST(ColdStart, APlayerWhoCannotReachTheHomeServerComesThroughTheProxy) {
    Game game;
    game.preferences.SetString("ServerSelectionContextData", R"({"HomeServerId":"far"})");
    ListOnly(game, {ServerEntry("far", DEAD_ADDRESS)});
    const auto mapping = engine::Json::Object({{"serverShortId", "far"}, {"endpointWeb", game.server.Address()}});
    OfferProxies(game, engine::Json::Object({{"reverseProxies", engine::Json::Array({mapping})}}));
    LayOver(game, "proxy", engine::Json::Parse(R"({"isUseReverseProxies":true})"));
    game.Until("options");
    EXPECT_EQ(game.server.Count("/options/load"), 1);
}

TEST(ColdStart, TheGameCanEndAtAnyMomentOfIt) {
    for (int frames = 1; frames < 30; frames += 3) {
        const LogRecord log;
        Game().Play("scene").RunFrames(frames);
        EXPECT_THAT(log.errors, testing::IsEmpty()) << frames;
    }
}

TEST(ColdStart, AClientThatIsPointedAtOtherServersAndBackKeepsBothAccountsApart) {
    const TempFolder device;
    const std::string ownDeviceId = Game(device.path).Until("options").Get<ProfileInfo>().AppGuid();
    {
        Game game(device.path);
        const OtherServer other;
        game.settings.LayOver(other.ClientSettings());
        ListOnly(game, {ServerEntry("other", other.Address())});
        LayOver(game, "serversList", engine::Json::Object({{"listCacheDurationHours", 1}}));
        EXPECT_EQ(game.Until("options").Get<ServerSelectionService>().HomeServerId(), "other");
        EXPECT_NE(game.Get<ProfileInfo>().AppGuid(), ownDeviceId);
    }
    EXPECT_EQ(Game(device.path).Until("options").Get<ProfileInfo>().AppGuid(), ownDeviceId);
}

TEST(ColdStart, AProxyThatTheServersListHasMovedIsUsedAtItsNewAddress) {
    Game game;
    game.preferences.SetString(Proxy::NetworkProxy::PLAYER_PREFS_KEY, "true");
    game.preferences.SetString("ServerSelectionContextData", R"({"HomeServerId":"far"})");
    const auto proxyAt = [](const std::string& url) { return engine::Json::Object({{"profileServerProxyUrl", url}}); };
    OfferProxies(game, proxyAt(DEAD_ADDRESS));
    const auto countries = engine::Json::Object({{"RU", proxyAt(game.server.Address())}});
    game.preferences.SetString("ServersList_Json", engine::Json::Object({{"proxyConfig", countries}}).ToText());
    ListOnly(game, {ServerEntry("far", "http://far.invalid")});
    game.settings.LayOver(engine::Json::Parse(R"({"serversList": {"usesCache": true}})"));

    game.Until("manual");
    EXPECT_EQ(game.server.Count("http://far.invalid/options/load"), 1);
}
