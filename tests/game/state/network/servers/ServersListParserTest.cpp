#include "game/state/network/servers/ServersListParser.h"

#include "game/state/network/selection/PhotonOptions.h"
#include "game/state/network/selection/ServerSelectionContextData.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace Novaru::Core::Network;
using testing::ElementsAre;
using testing::Pair;

namespace {
constexpr const char* LIST = R"({
    "profileServerList": [
        {"id": "EU", "name": "Europe", "endpointHttps": "https://eu.example//", "endpointWss": "wss://eu.example/"},
        {"id": "DE", "attributes": {"isDebug": true}}, 5],
    "proxyConfig": {
        "RU": {"profileServerProxyUrl": "http://gate.example", "photonProxyUrl": "udp://gate.example:5",
               "reverseProxies": [{"serverShortId": "EU", "endpointWeb": "https://near.example/"}, {"endpointWeb": "x"}, 7],
               "nakamaProxyEndpoints": {"eu": "https://near.example", "us": "", "sa": 3}},
        "BY": {"nakamaProxyEndpoints": ["https://first.example"]},
        "KZ": "none"},
    "nakamaConfig": {"regions": [{"id": "eu", "host": "rooms.example", "port": 443, "secure": true, "serverKey": "key"}, null]},
    "networkBackend": "NAKAMA",
    "proxyIsAutoTunnelEnabled": false
})";

ServersListDocument Parse(std::string_view text) { return ServersListParser::ParseJson(text, true, true); }
}  // namespace

TEST(ServersListParser, ReadsServersProxiesAndRegionsAndSkipsWhatIsMalformed) {
    const ServersListDocument list = Parse(LIST);
    ASSERT_EQ(list.Servers.size(), 3);
    EXPECT_EQ(list.Servers[0]->EndPoint() + " " + list.Servers[0]->EndPointWS(), "https://eu.example wss://eu.example");
    EXPECT_TRUE(list.Servers[1]->IsDebug());
    EXPECT_EQ(list.Servers[2]->Short(), "");

    EXPECT_EQ(list.ProxyConfig.size(), 2);
    EXPECT_THAT(std::vector(list.ProxyConfig.at("RU").ReverseProxies().begin(),
                            list.ProxyConfig.at("RU").ReverseProxies().end()),
                ElementsAre(Pair("EU", "https://near.example")));
    EXPECT_EQ(list.ProxyConfig.at("RU").NakamaProxyEndpoints().size(), 1);
    EXPECT_EQ(list.ProxyConfig.at("BY").NakamaProxyEndpoints().at("0"), "https://first.example");

    EXPECT_EQ(list.NakamaRegions, (NakamaRegions{{"eu", {"rooms.example", 443, true, "key"}}}));
    EXPECT_EQ(list.NetworkBackend, Sync::SyncBackend::Nakama);
    EXPECT_FALSE(list.IsAutoTunnelAllowed);
    EXPECT_TRUE(list.IsUseReverseProxies);
}

TEST(ServersListParser, TellsWhatIsMissingFromWhatIsEmpty) {
    EXPECT_EQ(Parse(R"({"nakamaConfig":{}})").NakamaRegions, std::nullopt);
    EXPECT_EQ(Parse(R"({"nakamaConfig":{"regions":[]}})").NakamaRegions, NakamaRegions());
    EXPECT_EQ(Parse(R"({"networkBackend":""})").NetworkBackend, std::nullopt);
    EXPECT_EQ(Parse(R"({"networkBackend":"other"})").NetworkBackend, Sync::SyncBackend::Photon);
    for (const char* text : {"[]", "", R"({"profileServerList":[)"})
        EXPECT_THROW(Parse(text), engine::JsonError) << text;
}

TEST(ServerInfo, JudgesItsPing) {
    using enum PingCondition;
    ServerInfo server("", "", false, "", "");
    for (const auto& [ping, condition] :
         {std::pair(-1, Poor), {0, Good}, {99, Good}, {100, Medium}, {299, Medium}, {300, Poor}}) {
        server.SetPing(ping);
        EXPECT_EQ(server.PingCondition(), condition) << ping;
    }
}

FUZZ(ServersListParser, ParseJson, LIST) {
    const LogRecord quiet;
    if (!engine::Json::TryParse(input).value_or(nullptr).IsObject()) {
        EXPECT_THROW(Parse(input), engine::JsonError);
        return;
    }
    for (const auto& server : Parse(input).Servers) EXPECT_FALSE(server->EndPoint().ends_with('/'));
}

FUZZ(PhotonOptions, FromJson,
     R"({"region":"eu","AdditionalRegions":["us"],"Protocol":4,"BackgroundTimeout":1.5,"Assets":"a"})") {
    try {
        EXPECT_FALSE(PhotonOptions::FromJson(engine::Json::Parse(input)).ToSettings().Regions.empty());
    } catch (const engine::JsonError&) {  // NOLINT(bugprone-empty-catch): the probe fails with it
    }
}

FUZZ(
    ServerSelectionContextData, FromJson,
    R"({"HomeServerId":"EU","LastServerId":null,"ManualSelectionRequested":true,"ServersList":[{"Id":"EU","DeviceId":"d","LastSelectionContext":4}]})") {
    std::string written;
    try {
        written = ServerSelectionContextData::FromJson(input).ToJson();
    } catch (const engine::JsonError&) {
        return;
    }
    EXPECT_EQ(ServerSelectionContextData::FromJson(written).ToJson(), written);
}
