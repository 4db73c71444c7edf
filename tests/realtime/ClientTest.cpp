#include "realtime/Client.h"

#include "realtime/NameServer.h"
#include "realtime/NameServerPeer.h"
#include "support/Stage.h"

using namespace realtime;

namespace {
struct RealtimeClient : testing::Test, Stage {
    RealtimeClient() {
        client.appId = "game";
        client.nameServerHost = nameServer.Address();
        client.SetPeer(Backend::Hosted, std::make_unique<NameServerPeer>(client));
        client.onRegionListReceived.Add(
            engine::On([this](const std::shared_ptr<RegionHandler>& received) { regions = received; }));
        client.onDisconnected.Add(engine::On([this](DisconnectCause received) { cause = received; }));
    }
    void RunUntilDisconnected() {
        RunUntil([&] { return client.State() == ClientState::Disconnected; });
    }

    NameServer& nameServer = services.Bind<NameServer>("game", std::vector<std::string>{"eu", "us", "asia"});
    Client& client = services.Bind<Client>();
    std::shared_ptr<RegionHandler> regions;
    std::optional<DisconnectCause> cause;
};
}  // namespace

TEST_F(RealtimeClient, MeasuresEveryRegionOfASlowNameServerAndStoresTheNearest) {
    nameServer.SetDelay(3);
    nameServer.SetRoundTrip("eu", 0.3);
    nameServer.SetRoundTrip("us", 0.1);
    nameServer.SetRoundTrip("asia", 60);
    ASSERT_TRUE(client.ConnectToBestCloudServer());
    EXPECT_FALSE(client.ConnectToNameServer());

    RunUntil([] { return !Client::StoredBestRegion().empty(); });
    EXPECT_EQ(Client::StoredBestRegion(), "us");
    EXPECT_NEAR(regions->EnabledRegions().at(0).ping, 300, 70);
    EXPECT_NEAR(regions->EnabledRegions().at(1).ping, 100, 70);
    EXPECT_EQ(regions->EnabledRegions().at(2).ping, RegionHandler::PING_WHEN_FAILED);
}

TEST_F(RealtimeClient, SaysWhyItGotNoRegions) {
    using enum NameServer::Manner;
    const std::tuple<NameServer::Manner, std::string, DisconnectCause> cases[] = {
        {Silent, "", DisconnectCause::ConnectFailed},
        {Refuses, "", DisconnectCause::Refused},
        {Answers, "no address", DisconnectCause::ConnectFailed}};
    for (const auto& [manner, proxy, expected] : cases) {
        nameServer.SetManner(manner);
        client.proxyServerAddress = proxy;
        client.ConnectToNameServer();
        RunUntilDisconnected();
        EXPECT_EQ(cause, expected);
        EXPECT_FALSE(regions);
    }
}

TEST_F(RealtimeClient, ADisconnectEndsThePingsAndAppliesTheBackendThatWasRefused) {
    nameServer.SetRoundTrip("eu", 60);
    client.ConnectToBestCloudServer();
    RunUntil([&] { return regions != nullptr; });
    client.SetNetworkBackend(Backend::OpenSource);
    EXPECT_EQ(client.NetworkBackend(), Backend::Hosted);
    EXPECT_EQ(Logged("Can't switch network backend while connected."), 1);

    client.Disconnect();
    RunUntilDisconnected();
    EXPECT_FALSE(regions->IsPinging());
    EXPECT_EQ(Client::StoredBestRegion(), "");
    EXPECT_EQ(client.NetworkBackend(), Backend::OpenSource);
}
