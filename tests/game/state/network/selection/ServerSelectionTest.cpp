#include "engine/crypto/Base64.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/network/selection/ServerSelectionManager.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/network/sync/NetworkNakamaService.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;
using backend::Fault;
using engine::Json;
using enum SelectionContext;

namespace {
constexpr const char* PROBE = "/options/photon";

struct ServerSelection : testing::Test, Game {
    using Game::Run;

    ServerSelectionService& Selection() { return Get<ServerSelectionService>(); }
    void Remember(const std::string& context) {
        preferences.SetString(SelectionStorage::SERVER_SELECTION_CONTEXT_DATA_PKEY, context);
    }
    /// A server below the game's own that answers only probes, as it is told.
    Json Probed(const std::string& id, const Fault& answer, std::string_view more = "{}") {
        server.Script("/" + id + PROBE, answer);
        return ServerEntry(id, server.Address() + "/" + id, more);
    }
    Json Playing(const std::string& id, std::string_view more = "{}") {
        return ServerEntry(id, server.Address(), more);
    }
    std::string Chosen() {
        Until("server");
        return Selection().CurrentServerId();
    }
};

std::string Replaces(std::string_view id, std::int64_t until = 99999999999) {
    return fmt::format(R"({{"replacesServerId":"{}","replacementValidUntil":{}}})", id, until);
}
}  // namespace

TEST_F(ServerSelection, ANewPlayerIsToldIfTheDiskCannotKeepTheAccount) {
    std::filesystem::remove(DataFolder() / "preferences");
    std::filesystem::create_directories(DataFolder() / "preferences/in the way");
    RunUntil([this] {
        return std::ranges::any_of(
            Read(), [](const std::string& line) { return line.contains("This device cannot store your account"); });
    });
    Take("--click okButton --until menu");
}

TEST_F(ServerSelection, ANewPlayerGetsTheNearestRegionAndThereTheQuickestServerOfThoseThatAnswer) {
    OtherServer slow;
    Fault slowAnswer = Fault::Status(200, R"({"Region":"us"})");
    slowAnswer.delay = 3;
    slow.Script(PROBE, slowAnswer);
    ListOnly(*this, {Probed("far", Fault::Status(200, R"({"Region":"eu"})")), ServerEntry("slow", slow.Address()),
                     Probed("nowhere", Fault::Status(200, R"({"Region":"moon"})")),
                     Probed("best", Fault::Status(200, R"({"region":"eu","additionalRegions":["us"]})")),
                     Probed("test", Fault::Status(200, R"({"Region":"asia"})"), R"({"attributes":{"isDebug":true}})"),
                     Probed("deploying", Fault::Status(200, R"({"Region":"asia","error":1015})")),
                     Probed("silent", Fault::Delay(60)), ServerEntry("dead", DEAD_ADDRESS)});
    const OtherRegions regions{{"eu", 0.4}, {"us", 0.2}, {"asia", 0}};
    Get<Novaru::Core::Network::Nakama::NetworkNakamaService>().SetNakamaRegions(regions.all);
    const auto& messages = Heard<Novaru::Global::Messages::ProfileServerChoosedMessage>();

    EXPECT_EQ(Chosen(), "best");
    EXPECT_EQ(messages.at(0).ServerName, "best");
    EXPECT_EQ(Selection().GetSelectionContext("best"), Automatic);
    EXPECT_THAT(Get<ServersList>().Current()->Settings()->Regions, testing::ElementsAre("us", "eu"));
}

TEST_F(ServerSelection, TwentySecondsCoverProbesAndPingsAndBoundTheChoosersRefresh) {
    server.Script(PROBE, Fault::Delay(18).Times(1));
    server.Rooms().Script("/healthcheck", Fault::Delay(6));
    Until("manual");
    EXPECT_NEAR(engine::Time().real, 20, 2);
    EXPECT_EQ(Logged("FindBestServer cancelled by time limiter"), 1);

    server.Script(PROBE, Fault::Delay(60));
    RunUntil([&] { return Get<AppInitial>().HasAny(AppInitialFlags::PingsUpdated); }, 21);
    EXPECT_EQ(Get<ServersList>().Servers().at(0)->Ping(), 0);
}

TEST_F(ServerSelection, AChangedProxyChoiceEndsTheAutomaticSearch) {
    server.Script(PROBE, Fault::Delay(5).Times(1));
    RunUntil([&] { return server.Count(PROBE) == 1; });
    Get<AppInitial>().AddFlags(AppInitialFlags::ProxyUserChoiceChanged);
    Run(25);
    EXPECT_EQ(Selection().CurrentServerId(), "");
    EXPECT_GT(Get<ServersList>().Servers().at(0)->Ping(), 0);
}

TEST(ServerProbe, EachTransportTellsHowAProbeEnded) {
    Fault marked = Fault::Status(200, "{}");
    marked.headers.Set("X-Deploying", "1");
    const struct {
        Fault answer;
        std::string_view overHttpClient, overEngine;
    } cases[] = {
        {Fault::Status(200, R"({"error":2,"AdditionalRegions":["eu","us"]})"), "Received data: eu, us.",
         "Received data: eu, us."},
        {marked, "deploying", "deploying"},
        {Fault::Status(200), "No data received", "No data received"},
        {Fault::Status(200, "null"), "Could not parse options", "Could not parse options"},
        {Fault::Status(200, "<html>"), "server error", "server error"},
        {Fault::Status(503), "network error", "server error"},
        {Fault::Status(200, "{}" + std::string(64 << 10, ' ')), "network error", "server error"},
    };
    for (const bool overEngine : {false, true}) {
        Game game;
        LayOver(game, "requests", Json::Object({{"isForcedUseEngineWebRequests", overEngine}}));
        auto& selection = game.Until("server").Get<ServerSelectionService>();
        for (const auto& each : cases) {
            game.server.Script(PROBE, each.answer.Times(1));
            EXPECT_THAT(game.Await(selection.TestServer("local", {})).ToString(),
                        testing::HasSubstr(overEngine ? each.overEngine : each.overHttpClient));
        }
        EXPECT_EQ(game.Await(selection.TestServer("x", {})).ErrorMessage, "Server: x not found in server list.");
    }
}

TEST_F(ServerSelection, WithoutAHomeThePlayerReturnsToTheLastServerWithItsDeviceId) {
    Remember(R"({"LastServerId":"b","ServersList":[{"Id":"a","DeviceId":"one"},{"Id":"b","DeviceId":"two"}]})");
    ListOnly(*this, {Playing("a"), Playing("b")});
    EXPECT_EQ(Chosen(), "b");
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "two");
    Selection().MarkLastServerAttemptAsSuccessful();
    EXPECT_FALSE(Selection().IsHomeServerSet());
}

TEST_F(ServerSelection, AManualPickBecomesHomeOnlyWhereThereIsNone) {
    Remember(R"({"HomeServerId":"a","LastServerId":"a","ManualSelectionRequested":true})");
    ListOnly(*this, {Playing("a"), Playing("b")});
    Until("manual");
    EXPECT_FALSE(Selection().IsHomeServerSet());

    for (const auto& [id, context] : {std::pair("b", ManualFromSettings), {"a", ManualOnError}}) {
        Selection().SetServerAsync(id, ManualOnError);
        Selection().MarkLastServerAttemptAsSuccessful();
        EXPECT_EQ(Selection().GetSelectionContext(id), context);
        EXPECT_EQ(Selection().LastServerId(), id);
        EXPECT_EQ(Selection().HomeServerId(), "b");
    }
    EXPECT_FALSE(Selection().IsManualSelectionRequested());
}

TEST_F(ServerSelection, ASecondRunMovesToTheFirstUsableReplacementAndTakesTheAccountAlong) {
    Remember(
        R"({"HomeServerId":"home","ServersList":[{"Id":"home","DeviceId":"mine"},{"Id":"taken","DeviceId":"other"}]})");
    server.Script("/options/load", Fault::Delay(30));
    ListOnly(*this, {Playing("home", Replaces("heir")), Playing("taken", Replaces("home")),
                     Playing("behindTaken", Replaces("taken")), ServerEntry("dead", DEAD_ADDRESS, Replaces("home")),
                     Playing("expired", Replaces("home", 1)),
                     Probed("heir", Fault::Status(200, R"({"error":1015})"), Replaces("expired"))});
    EXPECT_EQ(Chosen(), "home");

    Get<ServerSelectionManager>().ServerSelectionSequence();
    RunUntil([&] { return Selection().CurrentServerId() != "home"; });
    EXPECT_EQ(Selection().CurrentServerId(), "heir");
    EXPECT_EQ(Selection().GetSelectionContext("heir"), AutoMigrated);
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "mine");
}

TEST_F(ServerSelection, WithoutAHomeASecondRunMovesToTheLastServersReplacement) {
    Remember(R"({"LastServerId":"last","ServersList":[{"Id":"last","DeviceId":"mine"}]})");
    server.Script("/options/load", Fault::Delay(30));
    ListOnly(*this, {Playing("last", Replaces("heir")), Playing("heir", Replaces("last"))});
    EXPECT_EQ(Chosen(), "last");

    Get<ServerSelectionManager>().ServerSelectionSequence();
    RunUntil([&] { return Selection().CurrentServerId() == "heir"; });
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "mine");
}

TEST_F(ServerSelection, RecoversTheAccountOfTheOldestVersions) {
    preferences.SetString("GUID", "ancient");
    preferences.SetString("GUID_Asia", "second");
    ListOnly(*this, {Playing("SG", R"({"name":"Asia"})"), Playing("EU", R"({"name":"Europe"})")});
    EXPECT_EQ(Chosen(), "EU");
    EXPECT_EQ(Selection().HomeServerId(), "EU");
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "ancient");
    EXPECT_EQ(Selection().GetServerDeviceId("SG"), "second");
    EXPECT_FALSE(preferences.HasKey("GUID"));
}

TEST_F(ServerSelection, AnUnreadableContextIsKeptAside) {
    Remember(R"({"HomeServerId":"EU","Servers)");
    EXPECT_EQ(Chosen(), "local");
    EXPECT_EQ(preferences.GetString(SelectionStorage::UNREADABLE_CONTEXT_PKEY), R"({"HomeServerId":"EU","Servers)");
}

TEST_F(ServerSelection, AHomeThatOnlyTheDownloadedListNamesIsNotLost) {
    Remember(R"({"HomeServerId":"local","LastServerId":"local","ServersList":[{"Id":"local","DeviceId":"mine"}]})");
    LayOver(*this, "serversList", Json::Object({{"profileServerList", Json::Array({Playing("builtIn")})}}));
    EXPECT_FALSE(Selection().IsHomeServerSet());
    EXPECT_EQ(Chosen(), "local");
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "mine");
    EXPECT_EQ(server.Count(PROBE), 0);
}

TEST(SelectionStorage, ADroppedIdWaitsForItsServerUnlessANewerOneWasSet) {
    using namespace SelectionStorage;
    const Stage stage;
    const ServerInfos all{std::make_shared<ServerInfo>("", "gone", false, "", "")};
    SaveContext({.HomeServerId = "gone", .LastServerId = "gone"});
    auto context = InitSelectionContext({});
    context.LastServerId = "newer";
    SaveContext(context);

    context = InitSelectionContext({});
    EXPECT_TRUE(RestoreDroppedServers(context, all));
    EXPECT_EQ(context.HomeServerId, "gone");
    EXPECT_EQ(context.LastServerId, "");
    EXPECT_EQ(InitSelectionContext(all).HomeServerId, "gone") << "the built-in list brings it back as well";
}

TEST_F(ServerSelection, ProbesGoThroughTheCountrysForwardProxy) {
    preferences.SetString(Proxy::NetworkProxy::PLAYER_PREFS_KEY, "true");
    OfferProxies(*this, Json::Object({{"profileServerProxyUrl",
                                       "http://ann:word@" + server.Address().substr(std::size("http://") - 1)}}));
    ListOnly(*this, {ServerEntry("blocked", DEAD_ADDRESS)});
    RunUntil([&] { return server.Count() > 0; }, 5);
    EXPECT_EQ(server.Received().at(0).headers.Find("Proxy-Authorization"), "Basic " + engine::EncodeBase64("ann:word"));
}
