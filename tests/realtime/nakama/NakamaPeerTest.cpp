#include "realtime/nakama/NakamaPeer.h"

#include "backend/rooms/RoomServer.h"
#include "support/Fuzz.h"
#include "support/Guest.h"

using namespace realtime;
using namespace Nakama::Realtime;
using backend::Fault;
using enum StatusCode;
using testing::ElementsAre;

namespace {
/// A peer without a client's logic above it, and all that it reports.
struct EmulationPeer : testing::Test, Stage, PeerListener {
    using Stage::Run;

    EmulationPeer() {
        rooms.KeepRequests();
        client.nakamaSettings.SetMasterServers({{"eu", {"127.0.0.1", rooms.Port(), false, "key"}}});
        loop.onInputSources.Add(engine::On(&client, [this] { peer.DispatchIncomingCommands(); }));
    }
    void OnStatusChanged(StatusCode status) override { statuses.push_back(status); }
    void OnOperationResponse(OperationResponse response) override { responses.push_back(std::move(response)); }
    void OnEvent(EventData event) override { events.push_back(event.code); }

    /// Until the peer is connected or has given up. Gives what it has reported.
    std::vector<StatusCode> Dial(const std::string& address = "eu.nakama.masterserver") {
        statuses.clear();
        peer.Connect(address, "", "game");
        RunUntil([&] { return !statuses.empty(); });
        return statuses;
    }
    OperationResponse Ask(std::uint8_t code, Parameters parameters = {}) {
        responses.clear();
        EXPECT_TRUE(peer.SendOperation(code, std::move(parameters)));
        RunUntil([&] { return !responses.empty(); });
        return responses.at(0);
    }

    backend::RoomServer rooms{{}, "key", [](auto&, auto&) { return true; }, {.silenceSeconds = 60}};
    Client& client = services.Bind<Client>();
    NakamaPeer peer{client, *this, {.nativeDeviceId = "a secret device", .debugLevel = DebugLevel::Info}};
    std::vector<StatusCode> statuses;
    std::vector<OperationResponse> responses;
    std::vector<int> events;
};

/// Somebody else's server, for one socket. The test says what it sends.
struct ForeignServer {
    ForeignServer() {
        http.Serve([this](backend::Exchange& exchange) {
            exchange.response.status = 200;
            exchange.response.body = R"({"token": "any"})";
            if (exchange.request.url != endpoint::SOCKET) return;
            exchange.takeOver = [this, &exchange](engine::TcpStream stream) {
                const std::lock_guard lock(mutex);
                socket.emplace(std::move(stream), MAX_MESSAGE_SIZE, exchange.request.headers).Flush();
            };
        });
    }
    /// The number of the last request that has come since it was asked; 0 for none.
    std::uint32_t LastRequest() {
        const std::lock_guard lock(mutex);
        std::uint32_t number = 0;
        socket->Receive([&](ByteView message) { number = Envelope::Read(message).number; }, MAX_MESSAGE_SIZE);
        return number;
    }
    void Send(EnvelopeKind kind, std::uint32_t number, ByteView payload) {
        socket->Send(Envelope{kind, number, {}, payload}.ToBytes());
        socket->Flush();
    }

    std::mutex mutex;
    std::optional<WebSocket> socket;
    backend::HttpServer http{backend::Listening()};
};
}  // namespace

TEST_F(EmulationPeer, TheNameServerAnswersWithoutTheNetwork) {
    EXPECT_FALSE(peer.SendOperation(operation::GET_REGIONS, {}));
    EXPECT_FALSE(peer.Connect("nakama.gameserver", "", ""));
    EXPECT_THAT(Dial("nakama.nameserver"), ElementsAre(Connect));
    EXPECT_THAT(TextsOf(Ask(operation::GET_REGIONS).parameters, parameter::ADDRESS),
                ElementsAre(rooms.Address() + "?key"));
    const auto answer = Ask(operation::AUTHENTICATE, {{parameter::REGION, std::string("eu")}});
    EXPECT_EQ(ValueOr(answer.parameters, parameter::ADDRESS, std::string()), "eu.nakama.masterserver");
    EXPECT_FALSE(peer.SendOperation(operation::JOIN_LOBBY, {}));
    EXPECT_EQ(rooms.Count(), 0);

    client.nakamaSettings.SetMasterServers({});
    EXPECT_THAT(Dial(), ElementsAre(ExceptionOnConnect));
}

TEST_F(EmulationPeer, TriesTheLoginAndTheSocketThreeTimesUnlessTheLoginIsRefused) {
    const std::vector failed{ExceptionOnConnect, Disconnect};
    const std::tuple<const char*, Fault, std::vector<StatusCode>, int, double> cases[] = {
        {"/session", Fault::Status(401), failed, 1, 0},
        {"/session", Fault::Status(500), failed, 3, 3},
        {"/session", Fault::Answer("{}").Times(1), {Connect}, 2, 1},
        {"/socket", Fault::Status(503), failed, 3, 3},
        {"/socket", Fault::Status(503).Times(2), {Connect}, 3, 3},
        {"/socket", Fault::Drop().Times(1), {Connect}, 2, 1}};  // the server has taken the token
    for (const auto& [path, fault, expected, attempts, pauses] : cases) {
        rooms.ClearScript();
        rooms.Script(path, fault);
        const int before = rooms.Count(path);
        const double start = engine::Time().real;
        EXPECT_EQ(Dial(), expected) << path;
        EXPECT_EQ(rooms.Count(path) - before, attempts);
        EXPECT_NEAR(engine::Time().real - start, pauses + 0.45, 0.45);
        peer.StopThread();
    }
    EXPECT_EQ(Logged("a secret device"), 0);
}

TEST_F(EmulationPeer, ADisconnectEndsAnAttemptAtOnce) {
    rooms.Script("/session", Fault::Delay(20));
    peer.Connect("eu.nakama.masterserver", "", "");
    Run(1);
    peer.Disconnect();
    RunFrames();
    EXPECT_THAT(statuses, ElementsAre(Disconnect));
    Run(25);
    EXPECT_EQ(statuses.size(), 1u);
    EXPECT_EQ(rooms.Count("/socket"), 0);
}

TEST_F(EmulationPeer, ALostOrSilentServerEndsTheConnectionAndTheCallsThatWait) {
    for (const bool isSilent : {false, true}) {
        Dial();
        Run(30);
        ASSERT_THAT(statuses, ElementsAre(Connect)) << "the socket's pings keep an idle connection";
        rooms.FaultsOfNewest() = {.isSilent = isSilent, .isCut = !isSilent};
        const double start = engine::Time().real;
        EXPECT_EQ(Ask(operation::GET_GAME_LIST).returnCode, result::CALL_FAILED);
        EXPECT_THAT(statuses, ElementsAre(Connect, Exception, Disconnect));
        EXPECT_NEAR(engine::Time().real - start, isSilent ? 29 : 0, 1.1);
        EXPECT_EQ(peer.State(), PeerState::Disconnected);
    }
}

TEST_F(EmulationPeer, TheClockAllowsForHalfTheRoundTripFollowsAJumpAndRunsForYears) {
    Dial();
    rooms.FaultsOfNewest().delay = 0.4;
    const double years = std::ldexp(1., 40) / 1000;
    rooms.JumpClock(years);
    Run(9);
    EXPECT_NEAR(peer.RoundTripTime().value(), 400, 10);
    EXPECT_NEAR(peer.ServerTime().value(), years + 1 + engine::Time().real, 0.03);
}

TEST_F(EmulationPeer, AnAnswerThatIsHeldUpOnEitherWayLeavesTheClockAlone) {
    ForeignServer server;
    client.nakamaSettings.SetMasterServers({{"eu", {"127.0.0.1", server.http.Port()}}});
    Dial();
    for (const auto& [before, after] : {std::pair(0., 0.), {0., 1.}, {1., 0.}, {.1, .2}, {0., 0.}}) {
        std::uint32_t request = 0;
        RunUntil([&] { return (request = server.LastRequest()) != 0; }, 1.1);
        Run(before);
        const auto time = 1'000'000 + std::llround(engine::Time().real * 1000);
        Run(after);
        server.Send(EnvelopeKind::Answer, request, AsBytes(fmt::format(R"({{"server_time_ms": {}}})", time)));
        RunFrames();
        EXPECT_NEAR(peer.ServerTime().value(), 1000 + engine::Time().real, 0.03) << before << ", " << after;
    }
}

TEST_F(EmulationPeer, AFramesTimeIsNoPartOfTheRoundTrip) {
    Dial();
    for (const double frame : {1. / 15, 4.}) {
        peer.FetchServerTimestamp();
        loop.RunFrameAhead(frame);
        RunFrames();
        EXPECT_LT(peer.RoundTripTime().value(), 10) << frame;
        EXPECT_NEAR(peer.ServerTime().value(), 1 + engine::Time().real, 0.04) << frame;
    }
}

TEST_F(EmulationPeer, ASecondLobbyJoinIsAnsweredLocallyAndAJoinWithoutAMatchFails) {
    Dial();
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Ask(operation::JOIN_LOBBY).returnCode, result::OK);
    EXPECT_EQ(Logged("RPC for 229"), 1);
    EXPECT_FALSE(peer.SendOperation(221, {}));

    Dial("nakama.gameserver");
    EXPECT_EQ(Ask(operation::JOIN_ROOM).debugMessage, "Missing RoomName or MatchID parameter.");
    const auto refusal = Ask(operation::CREATE_ROOM, {{parameter::ROOM_NAME, std::string("unknown")}});
    EXPECT_EQ(refusal.code, operation::JOIN_ROOM);
    EXPECT_EQ(refusal.returnCode, result::ROOM_NOT_FOUND);
    EXPECT_EQ(Ask(operation::LEAVE).returnCode, result::OK);
}

TEST_F(EmulationPeer, RepeatsAFailedClockCallAndTakesEveryFormOfEventInOrder) {
    using enum EnvelopeKind;
    ForeignServer server;
    client.nakamaSettings.SetMasterServers({{"eu", {"127.0.0.1", server.http.Port()}}});
    Dial();
    server.Send(Failure, server.LastRequest(), AsBytes("not now"));
    Run(0.9);
    EXPECT_EQ(Logged("not now"), 1);
    EXPECT_EQ(server.LastRequest(), 0u);
    Run(0.2);
    server.Send(Answer, server.LastRequest(), AsBytes(R"({"server_time_ms": 1000000})"));
    RunFrames();
    EXPECT_NEAR(peer.ServerTime().value(), 1000, 0.07);

    Dial("nakama.gameserver");
    peer.SendOperation(operation::JOIN_ROOM, {{parameter::ROOM_NAME, std::string("arena")}});
    server.Send(Answer, server.LastRequest(), AsBytes("m1"));
    const auto event = [](std::uint8_t code) {
        return std::make_shared<const Bytes>(SerializeMessage(EventData{code}));
    };
    const std::string notice = fmt::format(R"({{"photon_event_b64": "{}"}})", ToBase64(*event(1)));
    for (const std::uint32_t code : {1, 2}) server.Send(Notification, code, AsBytes(notice));
    for (const char* content : {"{}", "{", R"({"photon_event_b64": "?"})"})
        server.Send(Notification, 1, AsBytes(content));
    for (const std::uint32_t opCode : {102, 110}) server.Send(MatchData, opCode, *event(2));
    server.Send(MatchData, 103, AsBytes("nonsense"));
    server.Send(MatchData, 105,
                SerializeMessageArray(std::array{event(3), std::make_shared<const Bytes>(1), event(4)}));
    RunFrames();
    EXPECT_THAT(events, ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(Logged("Unknown message type: null"), 1);
    EXPECT_EQ(peer.State(), PeerState::Connected);
}

TEST_F(EmulationPeer, ADeviceWithoutAUsableIdMakesOneAndKeepsIt) {
    const std::string made = GetOrCreateDeviceId({"123456789"});
    EXPECT_EQ(made.size(), 36u);
    EXPECT_EQ(preferences.GetString("nakama_custom_device_id"), made);
    EXPECT_EQ(GetOrCreateDeviceId({std::string(129, 'x')}), made);
    EXPECT_EQ(GetOrCreateDeviceId({"1234567890"}), "1234567890");
    EXPECT_THAT(GetOrCreateDeviceId({"1234567890", true}), testing::AllOf(testing::Ne(made), testing::SizeIs(36)));
    EXPECT_EQ(Logged(made), 0);
}

namespace {
/// A peer in a room of a server that sends what the target says.
struct Misled : EmulationPeer {
    Misled() { EnterARoom(); }
    void TestBody() override {}
    void EnterARoom() {
        client.nakamaSettings.SetMasterServers({{"eu", {"127.0.0.1", server.http.Port()}}});
        Dial();
        peer.SendOperation(operation::JOIN_LOBBY, {});
        Dial("nakama.gameserver");
        peer.SendOperation(operation::JOIN_ROOM, {{parameter::ROOM_NAME, std::string("arena")}});
        server.Send(EnvelopeKind::Answer, server.LastRequest(), AsBytes("m1"));
        RunFrames();
    }
    ForeignServer server;
};

std::string Message(EnvelopeKind kind, std::uint32_t number, ByteView payload) {
    const Bytes bytes = Envelope{kind, number, {}, payload}.ToBytes();
    return {bytes.begin(), bytes.end()};
}

std::vector<std::string> OneOfEachKind() {
    const Bytes event = SerializeMessage(EventData{1, 2, {{parameter::DATA, 5}}});
    const std::string encoded = ToBase64(event), notice = fmt::format(R"({{"photon_event_b64": "{}"}})", encoded);
    return {Message(EnvelopeKind::MatchData, OpCodePhotonEvent, event),
            Message(EnvelopeKind::MatchData, OpCodePhotonMessageBatch,
                    SerializeMessageArray(std::array{Share(EventData{1})})),
            Message(EnvelopeKind::StreamState, 0, AsBytes(encoded)),
            Message(EnvelopeKind::Notification, notification::MASTER_EVENT, AsBytes(notice)),
            Message(EnvelopeKind::Answer, 3, AsBytes(R"({"server_time_ms": 1000000})"))};
}
}  // namespace

FUZZ(NakamaPeer, ServersMessages, OneOfEachKind()) {
    static Misled player;
    if (player.peer.State() != PeerState::Connected) player.EnterARoom();
    player.server.socket->Send(AsBytes(input));
    player.server.socket->Flush();
    player.RunFrames();
    EXPECT_EQ(player.peer.State(), PeerState::Connected) << "a message that cannot be read is lost alone";
    player.log.clear();
    player.errors.clear();
    player.events.clear();
    player.responses.clear();
}
