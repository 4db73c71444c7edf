#include "game/state/network/servers/ServersListProcessor.h"

#include "backend/SignedServersList.h"
#include "engine/crypto/Base64.h"
#include "engine/crypto/Ecdsa.h"
#include "engine/network/HttpDate.h"
#include "game/common/time/TimeStamps.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;
using backend::Fault;
using engine::Json;
using testing::ElementsAre;

namespace {
constexpr auto CACHED_TEXT = ServersListProcessor::PREFS_SERVERS_LIST;
constexpr auto CACHED_TIME = ServersListProcessor::PREFS_LAST_MODIFIED;
constexpr std::int64_t LONG_AGO = 784111777;
constexpr const char* ONE_MORE = R"({"profileServerList":[{"id":"new"}]})";

/// A game whose two command servers, "/first" and "/second", say what the test scripts.
struct CommandServers : Game {
    CommandServers() {
        const engine::JsonWebKey key = _key.PublicKey();
        LayOver(*this, "serversList",
                Json::Object({{"commandServerListUris",
                               Json::Array({server.Address() + "/first", server.Address() + "/second"})},
                              {"listCacheDurationHours", 1},
                              {"usesCache", true},
                              {"publicKey", Json::Object({{"x", key.x}, {"y", key.y}})}}));
    }
    Fault Signed(const std::string& list) const {
        Fault answer = Fault::Status(200, list);
        answer.headers.Set("X-SIGNATURE", engine::EncodeBase64(_key.Sign(list)));
        answer.headers.Set("Last-Modified", engine::FormatHttpDate(LONG_AGO));
        return answer;
    }
    void Cache(const std::string& list, double ageSeconds) {
        preferences.SetString(CACHED_TEXT, list);
        preferences.SetString(CACHED_TIME,
                              std::to_string(std::int64_t(UnixTimeStamp::Of(engine::Now()).seconds - ageSeconds)));
    }
    std::vector<std::string> KnownIds() {
        std::vector<std::string> ids;
        for (const auto& known : Until("servers").Get<ServersList>().Servers()) ids.push_back(known->Short());
        return ids;
    }

private:
    engine::SigningKey _key = engine::SigningKey::Generate();
};
}  // namespace

TEST(ServersListProcessor, TheFirstVerifiedAnswerWinsAndIsCached) {
    CommandServers game;
    Fault forged = game.Signed(ONE_MORE), genuine = game.Signed(ONE_MORE);
    forged.body = R"({"profileServerList":[{"id":"bad"}]})";
    genuine.delay = 2;
    game.server.Script("/first", forged);
    game.server.Script("/second", genuine);

    EXPECT_THAT(game.KnownIds(), ElementsAre("local", "new"));
    EXPECT_EQ(game.Logged("/first Certificate signature is not valid!"), 1);
    EXPECT_EQ(game.preferences.GetString(CACHED_TEXT), ONE_MORE);
    EXPECT_EQ(game.preferences.GetString(CACHED_TIME), std::to_string(LONG_AGO));
}

TEST(ServersListProcessor, MergesWithoutRemovingAndDoesNotWaitForASlowCommandServer) {
    CommandServers game;
    game.Cache(R"({"profileServerList":[{"id":"old"}],"proxyConfig":{"BY":{}}})", 7200);
    game.server.Script("/first", Fault::Delay(25));
    game.server.Script("/second",
                       game.Signed(R"({"proxyConfig":{"RU":{}},"proxyIsUseReverseProxies":true,"profileServerList":[
        {"id":"new"}, {"id":"new"}, {"id":"test","attributes":{"isDebug":true}}, {"id":"local","attributes":{"isDebug":true}}]})"));

    EXPECT_THAT(game.KnownIds(), ElementsAre("local", "old", "new"));
    EXPECT_LT(engine::Time().real, 10);
    EXPECT_EQ(game.Get<ServersList>().GetAvailableServers().size(), 2);
    EXPECT_EQ(game.Get<Proxy::NetworkProxy>().AllProxyConfigs().size(), 2);
    EXPECT_TRUE(game.Get<Proxy::NetworkProxy>().IsUseReverseProxies());
}

TEST(ServersListProcessor, TheEmbeddedServersAddressNeverComesFromTheCache) {
    Game game;
    game.preferences.SetString(CACHED_TEXT,
                               R"({"profileServerList":[{"id":"local","endpointHttps":"http://127.0.0.1:1"}]})");
    game.server.Script(std::string(backend::SignedServersList::PATH), Fault::Status(304));
    EXPECT_THAT(game.Until("servers").Get<ServersList>().Servers().at(0)->EndPoint(),
                testing::StartsWith(game.server.Address()));
}

TEST(ServersListProcessor, AnAnswerThatCannotBeTrustedChangesNothing) {
    const std::pair<std::function<void(CommandServers&, Fault&)>, std::string_view> cases[] = {
        {[](auto&, Fault& answer) { answer = Fault::Status(304); }, "/first Not modified: 304"},
        {[](auto&, Fault& answer) { answer.headers.Set("X-SIGNATURE", ""); }, "/first X-SIGNATURE is NULL"},
        {[](auto&, Fault& answer) { answer.headers.Set("X-SIGNATURE", "AAAAA"); }, "/first Certificate signature"},
        {[](auto&, Fault& answer) { answer.headers.Set("Last-Modified", "soon"); }, "/first Exception on get"},
        {[](auto&, Fault& answer) { answer.dropsConnection = true; }, "/first Exception on get"},
        {[](auto& game, Fault& answer) { answer = game.Signed("[]"); }, "/first Exception on get"},
    };
    for (const auto& [spoil, line] : cases) {
        CommandServers game;
        Fault answer = game.Signed(ONE_MORE);
        spoil(game, answer);
        game.server.Script("/first", answer);
        EXPECT_THAT(game.KnownIds(), ElementsAre("local")) << line;
        EXPECT_EQ(game.Logged(line), 1) << line;
        EXPECT_FALSE(game.preferences.HasKey(CACHED_TEXT));
        EXPECT_TRUE(game.Get<AppInitial>().HasAny(AppInitialFlags::ServersListUpdateCancel));
    }
}

TEST(ServersListProcessor, OnlyAYoungAndReadableCacheSavesTheDownload) {
    const struct {
        std::string list;
        double age;
        int requests;
        bool namesItsDate;
    } cases[] = {
        {ONE_MORE, 3500, 0, false}, {ONE_MORE, 3700, 1, true}, {ONE_MORE, -1e6, 1, false}, {"{\"pro", 10, 1, false}};
    for (const auto& [list, age, requests, namesItsDate] : cases) {
        CommandServers game;
        game.Cache(list, age);
        EXPECT_EQ(game.KnownIds().size(), list == ONE_MORE ? 2 : 1) << age;
        ASSERT_EQ(game.server.Count("/first"), requests) << age;
        for (const auto& request : game.server.Received("/first"))
            EXPECT_EQ(request.headers.Contains("If-Modified-Since"), namesItsDate) << age;
    }
}

TEST(ServersListProcessor, WithoutAnyServerTheStartUpStillComesToAnEnd) {
    Game game;
    ListOnly(game, {});
    game.Until("manual");
    EXPECT_EQ(game.Logged("Command server list is empty and servers list is empty!"), 1);
}
