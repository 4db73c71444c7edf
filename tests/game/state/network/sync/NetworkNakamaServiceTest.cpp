#include "game/state/network/sync/NetworkNakamaService.h"

#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/sync/PhotonPingManager.h"
#include "realtime/Client.h"
#include "realtime/NameServer.h"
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
    service.SetNakamaRegions(
        {{"eu", {"eu.example", 1, false, "own"}}, {"us", {"us.example", 2, true, ""}}, {"sa", {}}});
    service.SetNakamaRegions({});
    EXPECT_THAT(MasterServers(game), testing::IsEmpty());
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

TEST(RealtimeBackend, OnlyTheHostedServiceIsMeasuredThroughItsProxy) {
    Game game;
    game.server.Script("/options/load", backend::Fault::Delay(30));
    auto& proxy = game.Until("server").Get<NetworkProxy>();
    const auto& relay = game.services.Create<realtime::NameServer>("marrowgate", std::vector<std::string>{"relayed"});
    proxy.Update({"RU", Network::Proxy::ProxyConfigs{{"RU", {"", relay.Address(), {}, {}}}}});
    proxy.SetUserChoice(true);

    auto& pings = game.Get<Network::PhotonPingManager>();
    for (const auto& [backend, region] : {std::pair(SyncBackend::Photon, "relayed"), {SyncBackend::Nakama, "eu"}}) {
        game.Get<ISyncService>().SetNetworkBackend(backend);
        pings.Enable();
        EXPECT_EQ(game.Await(pings.GetPingsOfRegions({})).value().at(0).Code, region);
        game.Await(pings.Disable());
        EXPECT_TRUE(pings.IsDisconnected());
        EXPECT_EQ(game.Get<realtime::Client>().appId + game.Get<realtime::Client>().proxyServerAddress, "");
    }
}
