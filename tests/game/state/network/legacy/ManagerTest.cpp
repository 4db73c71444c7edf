/*
 * Exercises the older request manager against the scripted server of a running game: the fields it
 * sends, how it judges answers, what it logs, which pages it opens and how it picks a server. The
 * fixture is itself the game, so tests use its server, settings and log directly and send most
 * requests through one helper. The session token and the region are set through the manager and
 * read back from its static methods, so within a test the order of calls matters. The last test
 * needs no game and checks the time limits of web requests.
 */
#include "game/state/network/legacy/Manager.h"

#include "game/state/network/legacy/LegacyNetwork.h"
#include "game/state/network/legacy/NetworkManager.h"
#include "game/state/network/legacy/WebRequestWrapper.h"
#include "game/state/network/requests/NetworkTools.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Browser.h"
#include "platform/Build.h"
#include "platform/Device.h"

using namespace engine;
using namespace Novaru::Global::Messages;
using backend::Fault;
using ::Http::Manager;
using Novaru::Http::Error;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* PATH = "/player/eula/accept";

class LegacyRequests : public testing::Test, public Game {
protected:
    /// The request, which holds its answer.
    Owned<::Http::Request> Send() {
        // Returned to the caller because GetResponse() is read from the request, which must
        // outlive that reading.
        auto request = manager.CreateRequest(PATH);
        Await(request->Call({}, {}));
        return request;
    }

    Manager& Start() {
        // Laid over before the game starts, so that the verbose channel is on from the outset. The
        // tests that count log lines depend on it.
        settings.LayOver(Json::Parse(R"({"logChannels": [{"name": "http", "level": "Verbose"}]})"));
        return network.emplace(Until("options")).services.Get<Manager>();
    }

    // Must be declared before the manager, whose initialiser calls Start() and fills this. The
    // other way round, Start() would write to a member not yet constructed.
    std::optional<LegacyNetwork> network;
    Manager& manager = Start();
};

TEST_F(LegacyRequests, CarryTheCommonFieldsWithTheirOwnCountAndToken) {
    EXPECT_FALSE(Send()->GetResponse().HaveErrors());
    Manager::SetSessionToken("legacy-token");
    Send();

    const auto requests = server.Received(PATH);
    const WebForm first = requests.at(0).Form();
    // No "token" is among these names, since no session token has been set yet; the second request
    // carries one.
    const auto names = first.Fields() | std::views::keys;
    EXPECT_THAT(std::vector(names.begin(), names.end()),
                ElementsAre("application", "version", "device", "platform", "market", "requestNum"));
    // The count starts at 1 although the game has already gone through its own start, so the two
    // request layers number separately.
    EXPECT_EQ(first.Find("requestNum"), "1");
    EXPECT_EQ(requests.at(1).Field("requestNum"), "2");
    EXPECT_EQ(requests.at(1).Field("token"), "legacy-token");
}

TEST_F(LegacyRequests, JudgeEachAnswerOnce) {
    // What one answer must lead to. A server error of 0 means no error at all, the error text need
    // only be contained in the real one, and an empty "published" means that no message may be
    // sent.
    struct Case {
        Fault fault;
        int serverError;
        std::string error;
        std::optional<IFromResponseMessageData> published = {};
        bool isNetworkError = false;
    };
    // Close pairs show the borders. Changes in an object are published, but an empty array is not.
    // A 503 gives its own error 1503 when its status is 0, yet 1002 when its status is 1. A
    // wrongly signed refusal with error 4001 also ends as 1002, and no message about an unknown
    // token goes out.
    const Case cases[] = {
        {Fault::Answer(R"({"status":2,"token":"new"})"), 0, ""},
        {Fault::Amend(R"({"profileChanges":{"Gold":5}})"), 0, "", FromRM_ApplyProfileChanges{}},
        {Fault::Amend(R"({"profileChanges":[]})"), 0, ""},
        {Fault::Amend(R"({"device":"other"})"), 0, "", FromRM_SetDeviceId{}},
        {Fault::Refuse(Error::PLAYER_BANNED), 4000, ", error: 4000 (PLAYER_BANNED)"},
        {Fault::Refuse(Error::PLAYER_EULA_NOT_ACCEPTED), 4003, "equals to 0", FromRM_PlayerEulaNotAccepted{}},
        {{.signsWrongly = true, .body = R"({"status":0,"error":4001})"}, 1002, "May be HACK!"},
        {Fault::Answer("{"), 1002, "JSON parse error"},
        {Fault::Answer("[]"), 1002, "JSON parse result is NULL"},
        {Fault::Answer("{}"), 1002, "doesn't contain key 'status'"},
        {Fault::Answer(R"({"status":"fine"})"), 1002, "Can't convert 'status'"},
        {Fault::Status(503, R"({"status":0,"error":1503,"message":"Back soon"})"), 1503, "503"},
        {Fault::Status(503, R"({"status":1,"error":1503,"message":"Back soon"})"), 1002, "503"},
        {Fault::Drop(), 1002, "", {}, true},
        {Fault::Refuse(Error::PLAYER_UNKNOWN_TOKEN), 4001, "equals to 0", FromRM_PlayerUnknownToken{}},
        {Fault::Answer(R"({"status":0,"error":4000,"banned":1})"), 4000, "equals to 0", FromRM_DataContainsKeyBanned{}},
    };
    const std::string device = Get<ProfileInfo>().AppGuid();
    const auto& answers = Heard<ServerResponseMessage>();
    for (const Case& expected : cases) {
        SCOPED_TRACE(&expected - cases);
        // One row answers with another device, so the first one is put back to let every row start
        // alike.
        Get<ProfileInfo>().SetAppGuid(device);
        server.Script(PATH, expected.fault.Times(1));
        // Taken anew for each row and before the request, so that it holds the messages of this
        // row alone. The list of answers above runs on over all rows.
        const auto& published = Heard<FromResponseMessage>();
        const auto request = Send();
        const ::Http::Response& response = request->GetResponse();

        EXPECT_EQ(response.HaveErrors(), expected.serverError != 0);
        EXPECT_EQ(int(response.ServerError()), expected.serverError);
        EXPECT_THAT(response.Error(), HasSubstr(expected.error));
        EXPECT_EQ(response.IsNetworkError(), expected.isNetworkError);
        // Stops the test on a wrong count, because the next line reads the first element.
        ASSERT_EQ(published.size(), std::size_t(expected.published.has_value()));
        // Compares which alternative the message holds, not its content.
        if (expected.published) EXPECT_EQ(published[0].FromResponseMessageData.index(), expected.published->index());
    }
    // Even the dropped connection is announced as an answer, and one request per row shows that
    // nothing was tried again.
    EXPECT_EQ(answers.size(), std::size(cases));
    EXPECT_EQ(server.Count(PATH), int(std::size(cases)));
    // The first row's answer carried the token "new", but none is held after the last row.
    EXPECT_EQ(Manager::SessionToken(), "");
}

TEST_F(LegacyRequests, RunSideBySideAndKeepSecretsOutOfTheLog) {
    // Holds the login back, so that the nickname request, sent second, can finish first. If
    // requests waited for one another, the results would come as true, false.
    server.Script("/player/login", Fault{.delay = 5, .body = R"({"status":1,"token":"answer-token"})"});
    Manager::SetSessionToken("legacy-token");
    std::vector<bool> results;
    const Manager::ResultCallback note = On([&](bool isDone, const ::Http::Response&) { results.push_back(isDone); });
    Novaru::Core::Network::Temp::NetworkManager()->Login("a@b.c", "open sesame", note);
    manager.RejectNickName(note);
    RunUntil([&] { return results.size() == 2; });

    EXPECT_THAT(results, ElementsAre(false, true));
    EXPECT_EQ(server.Received("/player/login").at(0).Field("password"), "open sesame");
    // Proves that the form does reach the log. Without this line, the zero below could simply mean
    // that nothing was logged.
    EXPECT_EQ(Logged("email=a@b.c"), 1);
    // Counts cannot be negative, so a sum of 0 means that none of the four texts was logged.
    EXPECT_EQ(Logged("sesame") + Logged("legacy-token") + Logged("answer-token") + Logged(Get<ProfileInfo>().AppGuid()),
              0);
}

TEST_F(LegacyRequests, OpenPagesWithTheTokenFirstAndEverythingEscaped) {
    std::vector<std::string> opened;
    Get<platform::Browser>().onOpen.Add(On([&](const std::string& url) { opened.push_back(url); }));
    // Without a session token the parameter is still sent, with an empty value.
    manager.OpenURL(Manager::ROUTE_PROFILE);
    Manager::SetSessionToken("legacy-token");
    manager.OpenURL("/page", {{"a&b", "c=d#"}});

    EXPECT_THAT(opened, ElementsAre(server.Address() + "/public/profile/?token=",
                                    server.Address() + "/page?token=legacy-token&a%26b=c%3Dd%23"));
    EXPECT_EQ(Logged("legacy-token"), 0);
}

TEST_F(LegacyRequests, FindAServerAvailableThatAnswers200Or405InTime) {
    // A 404 counts as unavailable although a server did answer. The delay of 20 outlasts the limit
    // of 15 given in the call below.
    for (const auto& [fault, isAvailable] :
         {std::pair(Fault::Status(200), true), std::pair(Fault::Status(405), true),
          std::pair(Fault::Status(404), false), std::pair(Fault::Delay(20), false)}) {
        server.Script("/", fault.Times(1));
        EXPECT_EQ(Await(Manager::CheckServerAvailability(server.Address(), 15)), isAvailable);
    }
}

TEST_F(LegacyRequests, TakeTheirServerFromTheRegion) {
    manager.SetRegion(WorldRegion::Asia);
    EXPECT_EQ(Manager::PhotonPostfix(), "a");
    EXPECT_EQ(Manager::CurrentServer(), server.Address());
    manager.SetRegion(WorldRegion::Debug2);
    // No server is found for this region, so nothing but the separator is left of the address.
    EXPECT_EQ(Manager::CurrentServer(), "://");
    // The region change and the address query above account for two lines together.
    EXPECT_EQ(Logged("Cant get server with region Debug2"), 2);

    // Outside a debug build the list is down to two servers.
    platform::Build().isDebug = false;
    EXPECT_EQ(Manager::GetAvailableServers().size(), 2u);
}

TEST_F(LegacyRequests, AskAServerForItsRegionCodeUntilItHasAnswered) {
    // The two faults are used up in order: the first call fails and leaves the code empty, the
    // second gets an answer without a code, which is stored as "none".
    server.Script("/options/photon", Fault::Status(500).Times(1));
    server.Script("/options/photon", Fault::Answer("{}").Times(1));
    const auto europe = *Manager::GetServer(WorldRegion::Europe);
    EXPECT_ANY_THROW(Await(europe.ObtainRegionCode()));
    EXPECT_EQ(europe.RegionCode(), "");
    Await(europe.ObtainRegionCode());
    // An answer without a code is still an answer, so there is nothing left to ask.
    Await(europe.ObtainRegionCode());
    // Fetched afresh, not read from the copy above, to show that the code is shared between copies
    // of a server.
    EXPECT_EQ(Manager::GetServer(WorldRegion::Europe)->RegionCode(), "none");
}

TEST_F(LegacyRequests, WriteLongDebugTextsInPiecesOnlyWhenServerLogsAreOn) {
    // Exactly two full pieces, to catch an empty third one at the border. One more character, as
    // in the warning below, needs three.
    const std::string text(2 * Manager::DEBUG_MESSAGE_MAX_LENGTH, '~');
    // Server logs are still off, so this adds nothing to the count.
    manager.dbg(text);
    Get<ProfileInfo>().isServerLogsEnabled = true;
    manager.dbg(text);
    manager.dbgWarn(text + "~");
    EXPECT_EQ(Logged("~"), 2 + 3);
}

TEST(WebRequestSettings, GiveAMobileNetworkAMinute) {
    namespace NetworkTools = Novaru::Core::Network::ServerSystem::NetworkTools;
    Stage stage;
    EXPECT_EQ(NetworkTools::GetRequest("http://a").timeout, 0);
    platform::Device().reachability = platform::Reachability::Carrier;
    EXPECT_EQ(NetworkTools::GetRequest("http://a").timeout, 60);
    HttpRequest patient{.timeout = 90};
    NetworkTools::DoForRequest(patient);
    // A limit that the request already has is kept, even on a mobile network.
    EXPECT_EQ(patient.timeout, 90);

    // The device is still on the carrier network, but in the editor no minute is given.
    platform::Build().isEditor = true;
    EXPECT_EQ(NetworkTools::GetRequest("http://a").timeout, 0);
    // Replaces the whole build, which also puts isEditor back to its default. What follows is then
    // due to the target alone: no minute from NetworkTools, but one from WebRequestWrapper.
    platform::Build() = {.target = platform::Target::IOS};
    EXPECT_EQ(NetworkTools::GetRequest("http://a").timeout, 0);
    EXPECT_EQ(WebRequestWrapper::GetRequest("http://a").timeout, 60);
}

}  // namespace
