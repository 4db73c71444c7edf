#include "game/state/network/sync/NetworkNakamaService.h"

#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/sync/PhotonPingManager.h"
#include "realtime/Client.h"
#include "support/Servers.h"

namespace Network = Novaru::Core::Network;
using engine::Json;
using Network::Nakama::NetworkNakamaService;
using Network::Proxy::NetworkProxy;
using Network::Sync::ISyncService;
using Network::Sync::SyncBackend;

namespace {
std::vector<std::string> MasterServers(Game& game) {
    std::vector<std::string> texts;
    for (const auto& [region, server] : game.Get<ISyncService>().NakamaMasterServers())
        texts.push_back(server.ToString() + " " + server.ServerKey);
    return texts;
}
}  // namespace

TEST(RealtimeBackend, TheMasterServersFollowTheBackendTheRegionsAndTheProxy) {
    Game game;
    LayOver(game, "realtime", Json::Parse(R"({"serverKey":"usual"})"));
    OfferProxies(
        game,
        Json::Parse(R"({"nakamaProxyEndpoints":{"eu":"https://a.example:8443","us":"http://b.example","sa":"::"}})"));
    auto& service = game.Until("server").Get<NetworkNakamaService>();
    service.SetNetworkBackend(SyncBackend::Photon);
    const auto before = MasterServers(game);
    service.SetNakamaRegions(
        {{"eu", {"eu.example", 1, false, "own"}}, {"us", {"us.example", 2, true, ""}}, {"sa", {}}});
    service.SetNakamaRegions({});
    EXPECT_EQ(MasterServers(game), before);
    EXPECT_GT(game.Logged("Invalid Nakama proxy URL for region 'sa'"), 0);

    service.SetNetworkBackend(SyncBackend::Nakama);
    EXPECT_THAT(MasterServers(game), testing::ElementsAre("http://eu.example:1 own", "https://us.example:2 usual",
                                                          "http://localhost:7350 usual"));
    game.Get<NetworkProxy>().SetUserChoice(true);
    EXPECT_THAT(MasterServers(game), testing::ElementsAre("https://a.example:8443 own", "http://b.example:80 usual",
                                                          "http://localhost:7350 usual"));

    const auto& settings = game.Get<realtime::Client>().nakamaSettings;
    EXPECT_EQ(settings.GetServerByRegion("")->Host, "a.example");
    EXPECT_EQ(settings.GetServerByRegion("us")->Host, "b.example");
    EXPECT_FALSE(settings.GetServerByRegion("US"));
    EXPECT_THROW(game.Get<ISyncService>().SetNetworkBackend(SyncBackend::Unknown), std::out_of_range);
}

TEST(RealtimeBackend, OnlyTheHostedServiceGetsItsProxyAndThatOneIsRefused) {
    Game game;
    game.server.Script("/options/load", backend::Fault::Delay(30));
    auto& proxy = game.Until("server").Get<NetworkProxy>();
    proxy.Update({"RU", Network::Proxy::ProxyConfigs{{"RU", {"", "wss://relay.example", {}, {}}}}});
    proxy.SetUserChoice(true);

    auto& pings = game.Get<Network::PhotonPingManager>();
    for (const SyncBackend backend : {SyncBackend::Nakama, SyncBackend::Photon}) {
        const bool isHosted = backend == SyncBackend::Photon;
        game.Get<ISyncService>().SetNetworkBackend(backend);
        pings.Enable();
        EXPECT_EQ(game.Get<realtime::Client>().proxyServerAddress, isHosted ? "wss://relay.example" : "");
        EXPECT_EQ(game.Logged("is not available in this build"), isHosted);
        const auto measured = game.Await(pings.GetPingsOfRegions({}), 5);
        if (isHosted) EXPECT_FALSE(measured) << "there is no connection";
        else EXPECT_EQ(measured.value().at(0).Code, "local");
        game.Await(pings.Disable());
        EXPECT_TRUE(pings.IsDisconnected());
        EXPECT_EQ(game.Get<realtime::Client>().appId + game.Get<realtime::Client>().proxyServerAddress, "");
    }
}
