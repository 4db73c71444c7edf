/*
 * Tests the request processor of a running game, with nearly all tests run twice, once for each
 * transport. A test scripts faults on the game's server, sends requests either awaited, where
 * failures are thrown, or enqueued, where they reach callbacks, and then compares the outcome with
 * what the server received and what was logged. Requests wait in one queue, are repeated after
 * pauses in game time, and share the session token and device with the game. The remaining tests
 * read single responses and requests without a game, one of them with fuzzed input.
 */
#include "engine/crypto/Base64.h"
#include "engine/network/Http.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/Exceptions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/FullDisk.h"
#include "support/Fuzz.h"
#include "support/Servers.h"

using namespace engine;
using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::Exceptions;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using backend::Fault;
using Novaru::Http::Error;
using testing::ElementsAre;

namespace {

constexpr const char* LOG = "/player/log";

/// Over the HTTP client, and over the engine's web requests.
class Requests : public testing::TestWithParam<bool>, public Game {
protected:
    Requests() {
        // Both settings are laid over before the game starts, so its own first requests already go
        // through the chosen transport.
        settings.LayOver(Json::Object({{"requests", Json::Object({{"isForcedUseEngineWebRequests", GetParam()}})}}));
        settings.LayOver(Json::Parse(R"({"build": {"isDebug": true}})"));  // so that every line is logged
        Until("options");
    }

    INetworkProcessor& Processor() { return Get<INetworkProcessor>(); }
    NetworkRequestWithContent Request(int tries = 3, const char* path = LOG) {
        return {path, tries, 30, Processor().CreateContentForRequest()};
    }
    // Leaves room for three tries that each run into their limit of 30, with the pauses between
    // them.
    NetworkResponse Ask(const NetworkRequest& request) { return Await(Processor().EnqueueRequestBase(request), 200); }
    /// Notes "ok", the server's error or the HTTP code in `outcomes`.
    void Enqueue(const NetworkRequest& request, CancelToken token = {}) {
        const auto fail = [this](const NetworkError& error) {
            outcomes.push_back(error.IsServerError() ? fmt::format("error {}", int(error.ServerError()))
                                                     : fmt::format("http {}", error.HttpCode()));
        };
        Processor().EnqueueRequest(request, On([this] { outcomes.push_back("ok"); }), On(fail), token);
    }
    std::vector<std::string> FieldNames(std::size_t request) {
        const WebForm form = server.Received(LOG).at(request).Form();
        const auto names = form.Fields() | std::views::keys;
        return {names.begin(), names.end()};
    }

    std::vector<std::string> outcomes;
};
INSTANTIATE_TEST_SUITE_P(Transport, Requests, testing::Bool());

TEST_P(Requests, CarryTheirOwnFieldsThenTheCommonOnesOncePerTry) {
    server.Script(LOG, Fault::Refuse(Error::INTERNAL_SERVER_ERROR).Times(1));
    // The refused try takes the next number and its repetition the one after, hence the 2 added
    // below.
    const int lastNumber = Get<NetworkData>().RequestNum();
    Ask(Request().AddField("a", "x y").AddField("n", 5).AddJsonField("j", Json::Array({1, 2})));

    EXPECT_THAT(FieldNames(0), ElementsAre("a", "n", "j", "application", "version", "device", "platform", "market",
                                           "token", "requestNum"));
    // A repetition adds the seven common fields again behind those of the first try: 3 + 2 * 7 =
    // 17. The request number read below is nevertheless that of the second try.
    EXPECT_EQ(FieldNames(1).size(), 3u + 2 * 7);
    const auto repeated = server.Received(LOG).at(1);
    EXPECT_EQ(repeated.Field("j"), "[1,2]");
    EXPECT_EQ(repeated.Field("requestNum"), std::to_string(lastNumber + 2));
}

TEST_P(Requests, AreTriedAgainOnlyWhereThatMayHelp) {
    // The number is how often the server must be asked. Lost, late, wrongly signed or unreadable
    // answers and ordinary refusals use all three tries. A missing EULA consent, error 6004 and
    // the HTTP errors 404 and 503 end after one. An error number that is not known, such as 4242,
    // is reported as -1.
    const std::tuple<Fault, int, std::string> cases[] = {
        {Fault::Drop(), 3, "http -1"},
        {Fault::Delay(100), 3, "http -1"},
        {Fault::MisSign(), 3, "http -1"},
        {Fault::Deploy(), 3, "error 1015"},
        {Fault::Refuse(Error::SHOP_NOT_ENOUGH_MONEY), 3, "error 3000"},
        {Fault::Refuse(Error::BATTLE_ENEMY_NOT_FOUND), 3, "error 6002"},
        {Fault::Refuse(Error(4242)), 3, "error -1"},
        {Fault::Answer(R"({"status":2})"), 3, "error 0"},
        {Fault::Answer("<html>"), 3, "error 0"},
        {{.signsWrongly = true, .body = R"({"status":0,"error":6004})"}, 1, "error 6004"},
        {Fault::Refuse(Error::PLAYER_EULA_NOT_ACCEPTED), 1, "error 4003"},
        {Fault::Status(404), 1, "http 404"},
        {Fault::Status(503), 1, "http 503"},
    };
    const auto& messages = Heard<FromResponseMessage>();
    for (const auto& [fault, tries, outcome] : cases) {
        // These faults have no limit on their use, so the one from the row before would otherwise
        // stay in force.
        server.ClearScript();
        server.Script(LOG, fault);
        const int countBefore = server.Count(LOG);
        const double start = Time().scaled;
        Enqueue(Request());
        RunUntil([&] { return !outcomes.empty(); }, 200);
        EXPECT_THAT(std::exchange(outcomes, {}), ElementsAre(outcome));
        EXPECT_EQ(server.Count(LOG) - countBefore, tries) << outcome;
        // Between two tries lies at least one second of game time, which makes two seconds for
        // three tries.
        EXPECT_GE(Time().scaled - start, tries - 1) << outcome;
    }
    // Over all rows, the missing EULA consent alone sends a message.
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_TRUE(std::holds_alternative<FromRM_PlayerEulaNotAccepted>(messages[0].FromResponseMessageData));
}

TEST_P(Requests, ThrowTypedFailuresAtThoseWhoAwaitThem) {
    // Each fault is used once, so the four requests below meet them in this order. For a ban the
    // key is enough, even with a null value.
    for (const Fault& fault :
         {Fault::Deploy(), Fault::Amend(R"({"banned":null})"), Fault::Status(400, "why"), Fault::Drop()})
        server.Script(LOG, fault.Times(1));
    // Even with 0 tries the request is sent once; the count of four at the end includes it.
    EXPECT_THROW(Ask(Request(0)), ServerDeploying);
    EXPECT_THROW(Ask(Request()), PlayerBannedException);
    // The engine's web requests do not pass on the text of the error page.
    EXPECT_THAT([&] { Ask(Request()); }, testing::Throws<HttpException>(
                                             testing::Property(&HttpException::ErrorDetails, GetParam() ? "" : "why")));
    // Without any answer, the type of the exception depends on the transport.
    if (GetParam()) EXPECT_THROW(Ask(Request(1)), NetworkException);
    else EXPECT_THROW(Ask(Request(1)), HttpRequestError);
    EXPECT_EQ(server.Count(LOG), 4);
    // A ban met by an awaited request is left to the caller, whereas an enqueued one quits the
    // game.
    EXPECT_FALSE(IsQuitting());
}

TEST_P(Requests, QuitTheGameOnABanWithoutCallingBack) {
    server.Script(LOG, Fault::Ban());
    Enqueue(Request());
    RunUntil([&] { return IsQuitting(); });
    EXPECT_THAT(outcomes, ElementsAre());
}

TEST_P(Requests, EndTheGameWithAReasonWhenTheServerHasForgottenTheSession) {
    server.Script(LOG, Fault::Refuse(Error::PLAYER_UNKNOWN_TOKEN).Times(2));
    Enqueue(Request());
    // The first refusal then concerns a token that is no longer in use, so the request is sent
    // again with the newer one. The second refusal concerns the current token and ends the matter,
    // although a third try was left.
    Get<NetworkData>().SetSessionToken("newer");  // while the first try is on its way
    RunUntil([&] { return server.Count(LOG) == 2; });
    RunUntil(Novaru::MessageBox::MessageBox::IsShown);
    EXPECT_EQ(server.Count(LOG), 2);
    // The game waits for the player to close the message before it quits.
    EXPECT_FALSE(IsQuitting());
    Tap("okButton");
    EXPECT_TRUE(IsQuitting());
}

TEST_P(Requests, SayOnceThatTheDiskOfThisDeviceIsFull) {
    const FullDisk full;
    // Both requests fail with 507, but the message box is shown for the first alone.
    for (const bool isTold : {true, false}) {
        Enqueue(Request());
        RunUntil([&] { return !outcomes.empty(); });
        EXPECT_THAT(std::exchange(outcomes, {}), ElementsAre("http 507"));
        // Gives the box time to appear, which also makes its absence in the second round mean
        // something.
        Game::Run(1);
        ASSERT_EQ(Novaru::MessageBox::MessageBox::IsShown(), isTold);
        if (isTold) Tap("okButton");
    }
}

TEST_P(Requests, TakeTokenAndDeviceOnlyFromASignedAnswerWhateverItsStatus) {
    const std::string refusal = R"({"status":0,"error":3000,"token":"new-token","device":"new-device"})";
    server.Script(LOG, Fault{.times = 1, .signsWrongly = true, .body = refusal});
    server.Script(LOG, Fault::Answer(refusal));
    const std::string token = Get<NetworkData>().SessionToken(), device = Get<ProfileInfo>().AppGuid();

    // The refusal is believed despite its wrong signature, but the token and device in it are not
    // taken over.
    EXPECT_THROW(Ask(Request(1)), ServerException);
    EXPECT_EQ(Get<NetworkData>().SessionToken(), token);
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), device);
    // The same text with a proper signature changes both, although its status is still a refusal.
    EXPECT_THROW(Ask(Request(1)), ServerException);
    EXPECT_EQ(Get<NetworkData>().SessionToken(), "new-token");
    EXPECT_EQ(Get<ProfileInfo>().AppGuid(), "new-device");
    EXPECT_EQ(Logged(token) + Logged(device) + Logged("new-token"), 0);
}

TEST_P(Requests, DoNotParseALongAnswerWhoseSignatureIsWrong) {
    // Trailing spaces keep the JSON valid, so length alone sets this apart from the short refusals
    // elsewhere, which are read in spite of a wrong signature.
    const std::string refusal = R"({"status":0,"error":3000})" + std::string(64 << 10, ' ');
    server.Script(LOG, Fault{.times = 1, .signsWrongly = true, .body = refusal});
    server.Script(LOG, Fault::Answer(refusal));
    EXPECT_ANY_THROW(Ask(Request(1)));
    EXPECT_EQ(Logged("Signatures: responseSignature="), 1);
    // This line would be logged once the answer had been parsed.
    EXPECT_EQ(Logged("networkResponse.Status"), 0);
    // With a right signature the same long text is read as the refusal it is.
    EXPECT_THROW(Ask(Request(1)), ServerException);
}

TEST_P(Requests, ChangeTheProfileBeforeTheCallerHearsOfThemUnlessForged) {
    // Discarded for its signature, after which the request is tried again and meets the second
    // script.
    server.Script(LOG,
                  Fault{.times = 1, .signsWrongly = true, .body = R"({"status":1,"profileChanges":{"Silver":9}})"});
    server.Script(LOG, Fault::Amend(R"({"profileChanges":{"Gold":120}})"));
    Ask(Request());
    // Read straight after the wait, with no further run of the game, so the change must already be
    // in place when the caller goes on.
    EXPECT_EQ(Get<ProfileInfo>().Gold(), 120);
    EXPECT_EQ(Get<ProfileInfo>().Silver(), 5000);
    EXPECT_EQ(Logged("Signatures: responseSignature="), 1);
}

TEST_P(Requests, GoOneAtATimeWithPausesInGameTime) {
    server.Script(LOG, Fault::Deploy().Times(1));
    // Stops game time, so the pause after the failed first try cannot end.
    Time().scale = 0;
    Enqueue(Request().AddField("action", "first"));
    Enqueue(Request().AddField("action", "second"));
    Game::Run(20);
    // Neither the repetition nor the second request may overtake the pause.
    EXPECT_EQ(server.Count(LOG), 1);

    Time().scale = 1;
    RunUntil([&] { return outcomes.size() == 2; });
    // The repetition keeps its place at the head of the queue, so the second request comes third.
    EXPECT_EQ(server.Received(LOG).at(1).Field("action"), "first");
    EXPECT_EQ(server.Received(LOG).at(2).Field("action"), "second");
}

TEST_P(Requests, EndSilentlyWhenCancelledAndMakeWayForTheNext) {
    // Keeps the first request on its way while the others wait behind it.
    server.Script(LOG, Fault::Delay(20));
    CancelSource source;
    Enqueue(Request(), source.Token());
    Enqueue(Request(), source.Token());
    auto awaited = Processor().EnqueueRequestBase(Request(), source.Token());
    // Has no token and another path, so it must survive the cancellation and can be told apart in
    // the counts.
    Enqueue(Request(1, "/error/report"));
    RunUntil([&] { return server.Count(LOG) == 1; });

    source.Cancel();
    // The wait ends at once, long before the delayed answer could arrive.
    EXPECT_THROW(Await(std::move(awaited), 0.1), Cancelled);
    Game::Run(60);
    EXPECT_THAT(outcomes, ElementsAre("ok"));
    // The two waiting requests were never sent, and the cancelled first one was not repeated.
    EXPECT_EQ(server.Count(LOG), 1);
}

TEST_P(Requests, ForTextSkipEveryCheck) {
    // Wrongly signed, cut short and naming a ban: any of the usual checks would object to it.
    server.Script(LOG, Fault{.signsWrongly = true, .body = R"({"banned":1)"});
    EXPECT_EQ(Await(Processor().EnqueueRequestBase<NetworkResponseText>(Request())).Text(), R"({"banned":1)");
}

TEST_P(Requests, ForTexturesArePlainDownloads) {
    const auto download = [&](const std::string& path) {
        // The whole address stands in place of a path, and there is no content, so it goes out as
        // a GET.
        const NetworkRequest request("", 2, 30, server.Address() + path);
        return Await(Processor().EnqueueRequestBase<NetworkResponseTexture>(request)).Texture();
    };
    server.Script("/dot.png", Fault::Answer(*DecodeBase64("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk"
                                                          "+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==")));
    server.Script("/text.png", Fault::Answer("no picture"));

    EXPECT_EQ(download("/dot.png")->width, 1);
    EXPECT_EQ(server.Received("/dot.png").at(0).method, "GET");
    // For data that is no picture, the engine's web requests give no texture, while the HTTP
    // client still gives one. Both log it once.
    EXPECT_EQ(download("/text.png") == nullptr, GetParam());
    EXPECT_EQ(Logged("no image"), 1);
    EXPECT_ANY_THROW(download("/missing.png"));
    // The HTTP client uses both tries on a missing file, the engine's web requests just one.
    EXPECT_EQ(server.Count("/missing.png"), GetParam() ? 1 : 2);
}

TEST_P(Requests, FollowTheProxyWhileItIsOn) {
    OtherServer relay(server);
    relay.Script(relay.ANY_PATH, Fault::Answer(R"({"status":1})"));
    auto& proxy = Get<Proxy::NetworkProxy>();
    // Gives the relay two roles: a forward proxy at its plain address, and a reverse proxy for
    // "local" under a path of its own.
    const Proxy::CountryProxyConfig config(relay.Address(), "", {{"local", relay.Address() + "/reverse"}}, {});
    proxy.Update({.detectedCountryCode = "ZZ", .allProxyConfigs = Proxy::ProxyConfigs{{"ZZ", config}}});

    for (bool isReverse : {false, true}) {
        proxy.Update({.isUseReverseProxies = isReverse});
        proxy.SetUserChoice(true);
        Ask(Request());
        proxy.SetUserChoice(false);
        Ask(Request());
    }
    // The engine's web requests do not use the forward proxy, so that round goes straight to the
    // server. Of the four requests the server then gets three, otherwise two.
    const int forwarded = GetParam() ? 0 : 1;
    // A forward proxy is asked for the full address, a reverse proxy for a path under its own.
    EXPECT_EQ(relay.Count(server.Address() + LOG), forwarded);
    EXPECT_EQ(relay.Count("/reverse/player/log"), 1);
    EXPECT_EQ(server.Count(LOG), 3 - forwarded);
}

TEST_P(Requests, ForThePlayerLogLeaveOutFieldsWithoutNameOrValue) {
    NetworkProcessorEx::EnqueueRequestPlayerLog(Processor(), "shop", "buy", {{"a", "1"}, {"Source", {}}, {"", "2"}});
    NetworkProcessorEx::EnqueueRequestException(Processor(), "load", std::out_of_range("too far"));
    RunUntil([&] { return server.Count(LOG) == 2; });

    // The common fields begin right after "a", so neither the field without a value nor the one
    // without a name was sent.
    EXPECT_THAT(std::span<const std::string>(FieldNames(0)).first(5),
                ElementsAre("location", "action", "timestamp", "a", "application"));
    EXPECT_EQ(Logged("Value is null (key: Source)!"), 1);
    EXPECT_EQ(server.Received(LOG).at(1).Field("location"), "Exception");
    EXPECT_EQ(server.Received(LOG).at(1).Field("Message"), "too far");
}

TEST(NetworkResponse, ReadsDefaultsFromWhatIsNoObjectAndNeverLogsTheBody) {
    Stage stage;
    // An array, an empty text and an object cut short. The last one begins with readable values,
    // which must not be used.
    for (const char* body : {"[]", "", R"({"token":"secret","status":1)"}) {
        const NetworkResponse response(body, true, 200);
        EXPECT_EQ(response.Status(), 0);
        EXPECT_EQ(response.Token(), "");
        EXPECT_EQ(response.ServerError(), Error::NO_ERROR);
        EXPECT_FALSE(response.HasProfileChanges());
    }
    // The array is valid JSON, so just the other two bodies fail to parse.
    EXPECT_EQ(stage.Logged("JSON parse error"), 2);
    EXPECT_EQ(stage.Logged("secret"), 0);
}

TEST(NetworkRequest, RefusesAHeaderThatWasAddedBefore) {
    NetworkRequestWithContentAndHeaders request(LOG, 1, 30, std::make_shared<HttpRequestContent>());
    // The second value is refused instead of replacing the first or being sent beside it.
    EXPECT_THROW(request.AddHeader("User-Agent", "a").AddHeader("User-Agent", "b"), std::invalid_argument);
}

}  // namespace

FUZZ(NetworkResponse, Read, R"({"status":1,"error":4000,"playerId":7,"message":"m","profileChanges":{"Gold":1}})") {
    // Keeps the parse errors of countless broken inputs out of the log.
    const LogTarget silence([](auto...) {});
    const NetworkResponse response(std::string(input), true, 200);
    // Whatever number the input holds, the error must be one that has a name.
    EXPECT_FALSE(NameOf(response.ServerError()).empty());
    // Callers may rely on this: changes of another type, such as an array or a number, are never
    // handed out.
    EXPECT_TRUE(response.ProfileChanges().IsNull() || response.ProfileChanges().IsObject());
    // Their values do not matter; reading them must simply not fail on any input.
    std::ignore = std::tuple(response.Status(), response.PlayerId(), response.Message());
}
