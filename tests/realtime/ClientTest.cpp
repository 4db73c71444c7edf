#include "realtime/nakama/NakamaClient.h"
#include "support/Servers.h"

using namespace realtime;

namespace {
struct RealtimeClient : testing::Test, Stage {
    RealtimeClient() {
        client.SetNetworkBackend(Backend::OpenSource);
        client.nakamaSettings.SetMasterServers(servers.all);
        client.onRegionListReceived.Add(
            engine::On([this](const std::shared_ptr<RegionHandler>& received) { regions = received; }));
    }

    OtherRegions servers{{"eu", 0.3}, {"us", 0.1}, {"silent", 60}, {"refusing", 0}};
    Client& client = services.Bind<Nakama::Realtime::NakamaClient>();
    std::shared_ptr<RegionHandler> regions;
};
}  // namespace

TEST_F(RealtimeClient, MeasuresEveryRegionByItsHealthCheckAndStoresTheNearest) {
    servers[3].ClearScript();
    servers[3].Script("/healthcheck", backend::Fault::Status(503));
    ASSERT_TRUE(client.ConnectToBestCloudServer());
    EXPECT_FALSE(client.ConnectToNameServer());

    RunUntil([] { return !Client::StoredBestRegion().empty(); });
    EXPECT_EQ(Client::StoredBestRegion(), "us");
    EXPECT_NEAR(regions->EnabledRegions().at(0).ping, 400, 100);
    EXPECT_NEAR(regions->EnabledRegions().at(1).ping, 200, 100);
    EXPECT_EQ(regions->EnabledRegions().at(2).ping, RegionHandler::PING_WHEN_FAILED);
    EXPECT_EQ(regions->EnabledRegions().at(3).ping, RegionHandler::PING_WHEN_FAILED);
}

TEST_F(RealtimeClient, ADisconnectEndsThePingsAndAppliesTheBackendThatWasRefused) {
    client.ConnectToBestCloudServer();
    RunUntil([&] { return regions != nullptr; });
    client.SetNetworkBackend(Backend::Hosted);
    EXPECT_EQ(client.NetworkBackend(), Backend::OpenSource);
    EXPECT_EQ(Logged("Can't switch network backend while connected."), 1);

    client.Disconnect();
    RunUntil([&] { return client.State() == ClientState::Disconnected; });
    EXPECT_FALSE(regions->IsPinging());
    EXPECT_EQ(Client::StoredBestRegion(), "");
    EXPECT_EQ(client.NetworkBackend(), Backend::Hosted);
    EXPECT_FALSE(client.ConnectUsingSettings());
}
