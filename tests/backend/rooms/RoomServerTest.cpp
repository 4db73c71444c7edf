#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <csignal>
#include <future>

#include "backend/World.h"
#include "backend/battle/PotGrants.h"
#include "backend/networks/NetworkUsers.h"
#include "backend/rooms/RoomRelay.h"
#include "backend/rooms/RoomServer.h"
#include "engine/network/Http.h"
#include "game/features/events/EventId.h"
#include "realtime/nakama/NakamaSocket.h"
#include "support/BrowserTab.h"
#include "support/Fuzz.h"
#include "support/Guest.h"
#include "support/Handshake.h"
#include "support/Program.h"

using namespace realtime;
using engine::Json;
using Nakama::Realtime::NakamaSocket;
using testing::SizeIs;

namespace {
constexpr const char* CLOSED = "The room server closes connection";

struct OverSockets : testing::Test, Stage {
    using Stage::Run;

    engine::HttpResponse LogIn(const std::string& key, const std::string& device = "0123456789") {
        return Await(engine::SendWebRequest(engine::HttpRequest::Post(
            server.Rooms().Address() + "/session", {{login::SERVER_KEY, key}, {login::DEVICE, device}})));
    }
    std::string Token() {
        return Json::Parse(LogIn(server.ClientSettings()["realtime"]["serverKey"].AsString()).body)["token"].AsString();
    }
    /// A socket that only the test polls.
    std::unique_ptr<NakamaSocket> Open(const std::string& token) {
        auto socket = std::make_unique<NakamaSocket>(Nakama::Realtime::NakamaServer{"127.0.0.1", server.Rooms().Port()},
                                                     "127.0.0.1", token);
        while (!socket->IsConnected()) socket->Poll();
        return socket;
    }

    backend::LocalServer server{DataFolder(), {}, Json::Parse(R"({"rooms": {
        "sockets": 4, "bytesPerSecond": 1000000, "relayedBytesPerSecond": 10000000, "relayedBytesAtOnce": 10000000}})")};
    Guest ann{*this, server, "Ann"}, bob{*this, server, "Bob"}, cat{*this, server, "Cat"};
};

struct RoomMembers : testing::Test, Stage {
    using Stage::Run;

    /// What a master takes himself he does not announce, so it may be a pot of any size.
    static void TouchPickUp(Guest& master) {
        Bytes event(12);
        event[0] = std::uint8_t(int(EventId::TryingTakeItem) & 0xFF);
        event[1] = std::uint8_t(int(EventId::TryingTakeItem) >> 8);
        master.client.RaiseEvent(1, UnreadCustom{1, event});
    }

    backend::LocalServer server{DataFolder()};
    Guest ann{*this, server, "Ann"}, bob{*this, server, "Bob"};
};

/// An address whose only place is taken, so that further connections hang without an answer.
struct DeadAddress {
    DeadAddress(const char* address, int port) {
        const sockaddr_in end{
            .sin_family = AF_INET, .sin_port = htons(std::uint16_t(port)), .sin_addr = {inet_addr(address)}};
        EXPECT_EQ(bind(listener.Socket(), reinterpret_cast<const sockaddr*>(&end), sizeof end), 0);
        EXPECT_EQ(listen(listener.Socket(), 0), 0);
        only = engine::TcpStream::Connect(address, port);
    }
    engine::TcpStream listener{socket(AF_INET, SOCK_STREAM, 0)}, only;
};
}  // namespace

TEST_F(OverSockets, ThreePlayersMeetAndTheRoomOutlivesItsMaster) {
    bob.JoinLobby();
    ann.Create("arena");
    const int flag = ann.Instantiate("Flag", {}, {}, true);
    ann.client.CurrentRoom()->SetCustomProperties({{"map", 3}});
    RunUntil([&] { return bob.lobby.contains("arena"); });
    bob.Join("arena");
    ann.client.RaiseEvent(7, std::string("hello"));
    ann.Stream(flag, {1.5f});
    Run(0.2);
    ASSERT_THAT(bob.Got(7), SizeIs(1));
    EXPECT_EQ(bob.Got(7)[0].sender, 1);
    EXPECT_THAT(bob.Got(event::STREAMS), SizeIs(1));
    EXPECT_NEAR(ann.client.Time(), bob.client.Time(), 0.02);
    EXPECT_FALSE(bob.disconnectCause) << "moving between the servers keeps the socket";

    ann.Faults().isCut = true;
    cat.Join("arena");
    EXPECT_EQ(ann.disconnectCause, DisconnectCause::ConnectionLost);
    EXPECT_TRUE(bob.client.IsMasterClient());
    EXPECT_EQ(ValueOr(cat.client.CurrentRoom()->CustomProperties(), "map", 0), 3);
    EXPECT_THAT(cat.Got(event::CREATE_OBJECT), SizeIs(1));

    ASSERT_TRUE(ann.client.ReconnectAndRejoin());
    RunUntil([&] { return ann.client.InRoom(); });
    EXPECT_EQ(ann.ActorNumber(), 4);
    EXPECT_EQ(Logged("Flushing"), 0);
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(OverSockets, WhatIsQueuedLeavesBeforeALeaveOrADisconnectAndInMessagesThatFit) {
    ann.Create("first");
    bob.Join("first");
    cat.Create("second");
    for (int i = 0; i < 5; ++i) bob.client.RaiseEvent(1, Bytes(100'000));
    bob.Leave().Join("second");
    bob.client.RaiseEvent(2, 0);
    bob.client.Disconnect();
    Run(0.2);
    EXPECT_THAT(ann.Got(1), SizeIs(5));
    EXPECT_THAT(cat.Got(1), SizeIs(0));
    EXPECT_THAT(cat.Got(2), SizeIs(1));
    EXPECT_EQ(bob.disconnectCause, DisconnectCause::ByClient);
    EXPECT_EQ(server.Rooms().SocketCount(), 2u);
}

TEST_F(OverSockets, TheRoundTripFollowsADelayInABusyRoom) {
    ann.Create("arena");
    bob.Join("arena").Faults().delay = 0.6;
    for (int frame = 0; frame < 400; ++frame, RunFrames()) ann.client.RaiseEvent(1, frame);
    EXPECT_NEAR(bob.client.roundTripTime, 630, 40);
    EXPECT_LT(ann.client.roundTripTime, 60);
}

TEST_F(OverSockets, AServersStallIsNoSlowLineOnceItIsOver) {
    ann.Create("arena").Faults().isSilent = true;
    Run(8);
    ann.Faults().isSilent = false;
    Run(2.5);
    EXPECT_LT(ann.client.roundTripTime, 100);
    EXPECT_TRUE(ann.client.InRoom());
}

TEST_F(OverSockets, AnUnsteadyLineLosesNothingAndKeepsTheOrder) {
    ann.Create("arena");
    bob.Join("arena").Faults() = {.delay = 0.2, .jitter = 0.3};
    std::vector<int> sent, got;
    for (int number = 0; number < 100; ++number, RunFrames()) ann.client.RaiseEvent(1, sent.emplace_back(number));
    EXPECT_LT(bob.Got(1).size(), sent.size());
    Run(1);
    for (const EventData& event : bob.Got(1)) got.push_back(*event.CustomData().As<int>());
    EXPECT_EQ(got, sent);
}

TEST_F(OverSockets, AfterARefusedJoinTheLobbyAndItsListComeAnew) {
    ann.Create("arena");
    EXPECT_THROW(bob.JoinLobby().Join("nowhere"), std::runtime_error);
    EXPECT_THAT(bob.JoinLobby().lobby, SizeIs(1));

    cat.client.LocalPlayer().SetUserId(ann.userId);
    EXPECT_THROW(cat.Join("arena"), std::runtime_error) << "his token is not Ann's";
    EXPECT_TRUE(ann.client.InRoom());
}

TEST_F(OverSockets, ASocketTakesTheKeyADeviceIdAndTheTokenWhileThereIsRoom) {
    EXPECT_EQ(LogIn("guess").status, 403);
    EXPECT_EQ(LogIn(server.ClientSettings()["realtime"]["serverKey"].AsString(), "short").status, 400);
    const auto socket = Open(Token());
    EXPECT_THROW(Open("guess"), engine::ConnectionEnded);
    for (Guest* guest : {&ann, &bob, &cat}) guest->Connect();
    EXPECT_THROW(Open(Token()), engine::ConnectionEnded);
}

TEST_F(OverSockets, ASocketGoesToTheAddressThatTheLoginHasReachedAndADeadOneHoldsNothingUp) {
    const int port = server.Rooms().Port();
    const DeadAddress dead("127.0.0.2", port);
    for (const char* host : {"127.0.0.1", "localhost"})
        EXPECT_EQ(Await(engine::SendWebRequest({.url = fmt::format("http://{}:{}/healthcheck", host, port)})).address,
                  "127.0.0.1");
    NakamaSocket socket({"localhost", port}, "127.0.0.2", Token());
    const auto isConnected = [&] { return socket.Poll(), socket.IsConnected(); };
    EXPECT_THROW(RunUntil(isConnected, 30), std::runtime_error);
}

TEST_F(OverSockets, WhoBreaksALimitIsClosedWithOneLineAndDisturbsNobody) {
    ann.Create("arena");
    const Bytes ping = SerializeMessage(OperationRequest{operation::PING});
    const std::pair<const char*, std::function<void(NakamaSocket&)>> cases[] = {
        {"it is silent", [](NakamaSocket&) {}},
        {"too early", [](NakamaSocket& socket) { socket.SendMatchData(104, Bytes{0x10}); }},
        {"no Base64", [](NakamaSocket& socket) { socket.Rpc("photon_master", "?", [](auto&) {}); }},
        {"too many bytes", [&](NakamaSocket& socket) {  // short operations cost more than they have
             for (int i = 0; i < 1000; ++i) socket.SendMatchData(101, ping);
         }}};
    int closed = 0;
    for (const auto& [reason, misbehave] : cases) {
        const auto socket = Open(Token());
        RunUntil([&] { return misbehave(*socket), Logged(reason) > 0; }, 11);
        EXPECT_EQ(Logged(CLOSED), ++closed);
        EXPECT_EQ(server.Rooms().SocketCount(), 1u);
    }
    EXPECT_TRUE(ann.client.InRoom());
}

TEST_F(OverSockets, AClientThatStopsReadingIsClosedAndHoldsNobodyUp) {
    ann.Create("arena");
    bob.Join("arena").Faults().isSilent = true;
    cat.Join("arena");
    for (int i = 0; i < 12; ++i, Run(0.1)) ann.client.RaiseEvent(1, Bytes(100'000));
    EXPECT_THAT(cat.Got(1), SizeIs(12));
    EXPECT_EQ(Logged("it does not read"), 1);
    EXPECT_EQ(ann.client.CurrentRoom()->PlayerCount(), 2);
}

TEST_F(OverSockets, WhoIsPausedMayLeaveTwoMegabytesUnread) {
    ann.Create("arena");
    bob.Join("arena");
    SetPaused(true);
    Run(0.1);
    bob.Faults().isSilent = true;
    for (int i = 0; i < 19; ++i, Run(0.5)) ann.client.RaiseEvent(1, Bytes(100'000));
    EXPECT_EQ(Logged("it does not read"), 0);
    for (int i = 0; i < 10; ++i, Run(0.5)) ann.client.RaiseEvent(1, Bytes(100'000));
    EXPECT_EQ(Logged("it does not read"), 1);
}

TEST(RoomServer, OneAddressCannotTakeAllSockets) {
    Stage stage;
    backend::LocalServer server(stage.DataFolder(), {}, Json::Parse(R"({"rooms": {"socketsOfAnAddress": 2}})"));
    Guest ann(stage, server, "Ann"), bob(stage, server, "Bob"), cat(stage, server, "Cat");
    for (Guest* guest : {&ann, &bob}) guest->Connect();
    cat.client.ConnectUsingSettings();
    stage.RunUntil([&] { return cat.disconnectCause.has_value(); }, 30);
    EXPECT_EQ(server.Rooms().SocketCount(), 2u);
    EXPECT_FALSE(ann.disconnectCause || bob.disconnectCause);
}

TEST_F(RoomMembers, PayForTheAnswersToTheirOwnOperations) {
    ann.Create("arena").client.CurrentRoom()->SetCustomProperties({{"map", Bytes(50'000)}});
    bob.Join("arena");
    Value deep;
    for (int level = 0; level < 12; ++level) deep = Array(1, deep);
    for (int i = 0; i < 50; ++i) bob.client.CurrentRoom()->SetCustomProperties({{"map", 1}, {"refused", deep}});
    RunUntil([&] { return bob.disconnectCause.has_value(); }, 1);
    EXPECT_EQ(Logged("it moves too many bytes"), 1);
    EXPECT_TRUE(ann.client.InRoom());
}

TEST(Lobby, ItsListMayBeLongerThanAClientCanPay) {
    Stage stage;
    backend::LocalServer server(stage.DataFolder(), {}, Json::Parse(R"({"rooms": {"bytesPerSecond": 20000}})"));
    Guest ann(stage, server, "Ann"), bob(stage, server, "Bob");
    ann.Create("arena", {.customRoomPropertiesForLobby = {"map"}});
    stage.Run(4);
    ann.client.CurrentRoom()->SetCustomProperties({{"map", std::string(30'000, 'x')}});
    stage.Run(1);
    bob.JoinLobby();
    stage.Run(1);
    EXPECT_TRUE(bob.lobby.contains("arena"));
    EXPECT_FALSE(bob.disconnectCause);
}

TEST_F(RoomMembers, WriteOnlyWhatAPlainMemberHasToSay) {
    ann.Create("arena", {.customRoomProperties = {{"stake", 50}}});
    bob.Join("arena");
    const Value deadly = 1'000'000;
    for (const Table& forgery :
         {Table{{"ct", -1e9}}, {{"btat901", deadly}}, {{"stake", 9}}, {{"spid", int(bob.playerId)}}, {{"ts", deadly}}})
        bob.client.CurrentRoom()->SetCustomProperties(forgery);
    Run(0.2);
    EXPECT_THAT(ann.client.CurrentRoom()->CustomProperties(), SizeIs(1));
    bob.client.CurrentRoom()->SetCustomProperties({{"stake", 0}});
    Run(0.2);
    EXPECT_EQ(ValueOr(ann.client.CurrentRoom()->CustomProperties(), "stake", -1), 0);
}

TEST_F(RoomMembers, AreReplacedByTheirNextStartButNotByTheirSecondDevice) {
    ann.Create("arena");
    server.Visit([&](backend::World& world) {
        world.accounts.MoveDevice(bob.client.sessionToken(), {}, ann.playerId);
        bob.client.LocalPlayer().SetUserId(ann.userId);
    });
    EXPECT_THROW(bob.Join("arena"), std::runtime_error);
    EXPECT_TRUE(ann.client.InRoom());

    ann.Leave();
    for (Guest* device : {&ann, &bob})
        device->Create("", {.customRoomProperties = {{"gm", 1}}, .customRoomPropertiesForLobby = {"gm"}});
    EXPECT_TRUE(ann.client.InRoom()) << "both have asked for a new room at the same moment";
    bob.Leave();
    ann.Leave().Create("arena");

    std::string arena;
    server.Visit([&](backend::World& world) { arena = world.roomStays.LastRoomOf(ann.playerId); });
    bob.Create("beach");
    TouchPickUp(ann);
    Run(0.2);
    server.Visit([&](backend::World& world) {
        EXPECT_TRUE(world.roomStays.TakePot(arena, ann.playerId, 50)) << "it was won on the first device";
        world.accounts.BeginSession(*world.accounts.FindById(ann.playerId));
    });
    bob.Leave().Join("arena");
    RunUntil([&] { return !ann.client.InRoom(); }, 1);
}

/// In a team battle the master gives nobody the places of its last three bots.
TEST_F(RoomMembers, WhoComeTogetherFillARoomBeforeTheNextOne) {
    std::vector<std::unique_ptr<Guest>> friends(12);
    for (auto& each : friends) each = std::make_unique<Guest>(*this, server);
    const auto sizesOfRooms = [&](int mode) {
        for (const auto& each : friends) each->Connect();
        for (const auto& each : friends)
            each->client.CreateRoom(
                "", {.maxPlayers = 10, .customRoomProperties = {{"gm", mode}}, .customRoomPropertiesForLobby = {"gm"}});
        RunUntil([&] { return std::ranges::all_of(friends, [](const auto& each) { return each->client.InRoom(); }); });
        std::map<std::string, int> sizes;
        for (const auto& each : friends) ++sizes[each->client.CurrentRoom()->Name()];
        for (const auto& each : friends) each->Leave();
        std::multiset<int> sorted;
        for (const auto& [room, size] : sizes) sorted.insert(size);
        return sorted;
    };
    constexpr int DEATHMATCH = 1, TEAM_BATTLE = 2;
    EXPECT_THAT(sizesOfRooms(DEATHMATCH), testing::ElementsAre(2, 10));
    EXPECT_THAT(sizesOfRooms(TEAM_BATTLE), testing::ElementsAre(5, 7));
    server.Configure(Json::Parse(R"({"options": {"BotSettings": {"isBotsEnabled": false}}})"));
    EXPECT_THAT(sizesOfRooms(TEAM_BATTLE), testing::ElementsAre(2, 10));
}

/// A slow disk or a large request may keep the accounts busy for long.
TEST_F(RoomMembers, EnterFightAndLeaveWhileARequestHasTheAccounts) {
    Guest cat(*this, server, "Cat");
    server.Visit([&](backend::World& world) {
        world.platoons.Create(ann.playerId);
        world.platoons.Join(1, bob.playerId);
    });
    std::promise<void> begin, end;
    const auto request = std::async(std::launch::async, [&] {
        server.Visit([&](backend::World& world) {
            world.platoons.Leave(ann.playerId);  // nobody knows of it before it is stored
            begin.set_value();
            end.get_future().wait_for(std::chrono::seconds(20));
            throw std::runtime_error("the request is refused");
        });
    });
    begin.get_future().wait();

    ann.Connect().client.CreateRoom("squad_1", {}, {bob.userId});
    RunUntil([&] { return ann.client.InRoom(); });
    EXPECT_THROW(cat.Join("squad_1"), std::runtime_error);
    bob.Join("squad_1");
    cat.Create("arena");
    ann.Leave().Join("arena").client.CurrentRoom()->SetCustomProperties({{"spid", int(ann.playerId)}});
    bob.Leave().Join("arena");
    cat.Faults().isCut = true;
    Run(12);
    EXPECT_TRUE(ann.client.IsMasterClient());
    TouchPickUp(ann);
    ann.client.RaiseEvent(2, 0);
    Run(0.2);
    EXPECT_THAT(bob.Got(2), SizeIs(1));
    EXPECT_EQ(ValueOr(bob.client.CurrentRoom()->CustomProperties(), "spid", 0), ann.playerId);
    EXPECT_EQ(request.wait_for(std::chrono::seconds(0)), std::future_status::timeout) << "the battle has waited for it";
    end.set_value();
    request.wait();

    server.Visit([&](backend::World& world) {
        const std::string arena = world.roomStays.LastRoomOf(ann.playerId);
        EXPECT_EQ(world.roomStays.LastRoomOf(cat.playerId), arena);
        EXPECT_TRUE(world.roomStays.HasMetOthers(arena, bob.playerId));
        EXPECT_TRUE(world.roomStays.TakePot(arena, ann.playerId, 50));
        EXPECT_LT(*world.roomStays.LastTimeOf(cat.playerId, server.UnixTime()), server.UnixTime() - 10);
    });
}

TEST_F(RoomMembers, AreSeenWithThePingThatTheServerMeasures) {
    ann.Create("arena");
    bob.Join("arena");
    Run(2);
    bob.client.LocalPlayer().SetCustomProperties({{"ping", 0}, {"averagePing", -5}});
    Run(0.2);
    const Table& seen = ann.client.CurrentRoom()->GetPlayer(2)->CustomProperties();
    for (const char* key : {"ping", "averagePing"}) EXPECT_NEAR(ValueOr(seen, key, 0), bob.client.roundTripTime, 25);
}

TEST(RoomServer, LetsAnAddressWaitThatMakesItSendTooMuch) {
    Stage stage;
    backend::LocalServer server(stage.DataFolder(), {}, Json::Parse(R"({"rooms": {"sentBytesOfAnAddress": 10000}})"));
    Guest ann(stage, server, "Ann"), bob(stage, server, "Bob");
    ann.Create("arena");
    bob.Join("arena");
    for (int i = 0; i < 100; ++i, stage.Run(0.1)) ann.client.RaiseEvent(1, Bytes(1500));
    EXPECT_NEAR(double(bob.Got(1).size()), 100, 20);
    stage.Run(10);
    EXPECT_EQ(bob.Got(1).size(), 100u);
}

/// First a master alone, then a member who moves all the time, and last a master whom the other needs.
TEST_F(RoomMembers, StayThroughAPauseOfTheirLineUnlessOthersNeedThem) {
    ann.Create("arena").Faults().isSilent = true;
    Run(25);
    ann.Faults().isSilent = false;
    Run(1);
    const int flag = bob.Join("arena").Instantiate("Flag");
    bob.Faults().isSilent = true;
    for (int tick = 0; tick < 400; ++tick, Run(0.05)) bob.Stream(flag, {Bytes(800)});
    bob.Faults().isSilent = false;
    Run(3);
    EXPECT_EQ(ann.client.CurrentRoom()->PlayerCount(), 2);
    EXPECT_LT(bob.client.roundTripTime, 200);

    ann.Faults().isSilent = true;
    Run(12);
    EXPECT_TRUE(bob.client.IsMasterClient());
}

TEST_F(RoomMembers, ReceiveBitByBitWhatAPauseOfTheLineHasHeldBack) {
    ann.Create("arena");
    bob.Join("arena");
    ann.Faults().isSilent = true;
    for (int frame = 0; frame < 300; ++frame, RunFrames()) ann.client.RaiseEvent(1, Bytes(600));
    ann.Faults().isSilent = false;
    Run(0.1);
    EXPECT_LT(bob.Got(1).size(), 150u);
    Run(5);
    EXPECT_EQ(bob.Got(1).size(), 300u);

    ann.client.RaiseEvent(1, Bytes(100'000));
    RunUntil([&] { return ann.disconnectCause.has_value(); }, 1);
    EXPECT_EQ(Logged("it makes others receive too many bytes"), 1);
}

TEST_F(OverSockets, WhoAnnouncesAPauseIsAwaitedForAMinute) {
    ann.Create("arena");
    const auto call = [](NakamaSocket& socket, const char* name) { socket.Rpc(name, "", [](auto&) {}); };
    const auto paused = Open(Token()), back = Open(Token());
    for (const auto& socket : {paused.get(), back.get()}) call(*socket, procedure::PAUSE);
    Run(12);
    EXPECT_EQ(Logged(CLOSED), 0);
    call(*back, procedure::RESUME);
    Run(12);
    EXPECT_EQ(Logged(CLOSED), 1);
    Run(33);
    EXPECT_EQ(Logged(CLOSED), 1);
    Run(5);
    EXPECT_EQ(Logged("it is silent"), 2);
}

TEST(RoomsForFriends, TheInvitationLeadsToBothServersOverTlsAndAnInterruptIsHeardAtOnce) {
    const TempFolder data;
    Program server("backend", {"--data", data.path, "--host", "localhost", "--port", "0"});
    const Json invitation = Json::Parse(engine::ReadFile(server.ReadAfter("settings: ")).value());
    const std::string rooms = server.ReadAfter("rooms: "), address = server.ReadAfter("listening: ");
    EXPECT_THAT(rooms, testing::StartsWith("https://localhost:"));

    Game game;
    const auto get = [&](const std::string& url) { return engine::SendWebRequest(engine::HttpRequest::Get(url)); };
    game.settings.LayOver(invitation);
    auto& client = game.Until("options").Get<Client>();
    EXPECT_TRUE(game.Await(get(rooms + "/healthcheck")).HasSuccessStatus());
    EXPECT_THAT(game.Await(get(address + "/servers.json")).body,
                testing::AllOf(testing::HasSubstr("nakamaConfig"),
                               testing::Not(testing::HasSubstr(invitation["realtime"]["serverKey"].AsString()))));

    client.LocalPlayer().SetUserId("1");
    client.ConnectUsingSettings();
    game.RunUntil([&] { return client.State() == ClientState::ConnectedToMasterServer; });
    client.CreateRoom("arena");
    game.RunUntil([&] { return client.InRoom(); });
    const auto start = std::chrono::steady_clock::now();
    game.Run(0.2);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(190))
        << "the clocks keep to real time";

    EXPECT_EQ(server.End(SIGINT), 0);
    game.RunUntil([&] { return !client.IsConnected(); }, 1);
}

TEST(RoomsForFriends, CredentialsLastOverRestartsAndASocketTrustsOnlyTheInvitationsCertificate) {
    Stage stage;
    const TempFolder otherData;
    const auto secretsOf = [](const engine::Path& folder, const std::string& host = "127.0.0.1") {
        const Json settings = backend::LocalServer(folder, {.host = host}).ClientSettings();
        return Json::Array({settings["http"], settings["requests"], settings["realtime"]["serverKey"]});
    };
    const Json own = secretsOf(stage.DataFolder()), other = secretsOf(otherData.path);
    const Json atHome = secretsOf(stage.DataFolder(), ""), othersHome = secretsOf(otherData.path, "");
    EXPECT_EQ(secretsOf(stage.DataFolder()), own);
    EXPECT_EQ(secretsOf(stage.DataFolder(), ""), atHome);
    for (std::size_t i = 0; i < own.Size(); ++i) EXPECT_NE(own[i], other[i]);
    for (std::size_t i = 1; i < own.Size(); ++i) EXPECT_NE(atHome[i], othersHome[i]);

    backend::LocalServer server(stage.DataFolder(), {.host = "127.0.0.1"});
    const std::tuple<Json, const char*, const char*> cases[] = {{own[0], "127.0.0.1", "HTTP 403"},
                                                                {own[0], "localhost", "not trusted"},
                                                                {other[0], "127.0.0.1", "not trusted"}};
    for (const auto& [trust, host, outcome] : cases) {
        stage.settings.LayOver(Json::Object({{"http", trust}}));
        NakamaSocket socket({host, server.Rooms().Port(), true}, {"127.0.0.1"}, "no token");
        const auto connect = [&] {
            while (!socket.IsConnected()) socket.Poll();
        };
        EXPECT_THAT(connect, testing::ThrowsMessage<engine::ConnectionEnded>(testing::HasSubstr(outcome)));
    }
}

TEST(RoomsForFriends, WhoIsLockedOutKeepsNoSessionForTheWebPagesOrTheNetworksDouble) {
    Stage stage;
    const auto openSupport = [&](const std::string& token) {
        const backend::LocalServer server(stage.DataFolder(), {.host = "127.0.0.1"});
        stage.settings.LayOver(server.ClientSettings());
        return BrowserTab(stage).Open(server.Address() + "/public/profile/feedback?token=" + token).status;
    };
    const auto isKnownAtNetwork = [&] {
        backend::Database database(stage.DataFolder() / "server/server.sqlite");
        return backend::NetworkUsers(database).FindByToken("vk", "network token").has_value();
    };
    std::string token;
    backend::LocalServer(stage.DataFolder(), {.host = "127.0.0.1"}).Visit([&](backend::World& world) {
        token = world.accounts.BeginSession(world.accounts.Create("device"));
        backend::NetworkUsers(world.database).SignIn("vk", "Ann", "device", "network token");
    });
    EXPECT_EQ(openSupport(token), 200);
    EXPECT_TRUE(isKnownAtNetwork());
    backend::Database(stage.DataFolder() / "server/server.sqlite").Run("DELETE FROM credentials");
    EXPECT_EQ(openSupport(token), 403);
    EXPECT_FALSE(isKnownAtNetwork());
}

TEST(RoomsForFriends, TheServerListensOnAllAddressesUnlessItsNameMeansLoopback) {
    const std::pair<const char*, const char*> cases[] = {{"Localhost", "127.0.0.1"},
                                                         {"127.0.0.2", "127.0.0.2"},
                                                         {"::1", "::1"},
                                                         {"203.0.113.7", "::"},
                                                         {"play.example.org", "::"}};
    for (const auto& [host, address] : cases) EXPECT_EQ(backend::Listening{.host = host}.LocalAddress(), address);

    const backend::HttpServer open(backend::Listening{.host = "play.example.org"});
    for (const char* address : {"127.0.0.1", "127.0.0.2", "::1"}) {
        const engine::TcpStream stream = engine::TcpStream::Connect(address, open.Port());
        pollfd connected{.fd = stream.Socket(), .events = POLLOUT};
        poll(&connected, 1, 10'000);
        EXPECT_TRUE(stream.IsConnected()) << address;
    }

    const TempFolder data, otherData;
    backend::LocalServer first(data.path);
    Program second("backend", {"--data", otherData.path, "--port", std::to_string(first.Rooms().Port() - 1)});
    EXPECT_THAT(second.ReadAfter("play: "), testing::StartsWith("Cannot listen on"));
    EXPECT_EQ(second.End(), 1);
}

namespace {
/// One message as a client puts it on its socket, masked with zeros.
std::string Frame(const Envelope& envelope) {
    const Bytes message = envelope.ToBytes();
    std::string frame{'\x82'};
    if (message.size() < 126) frame += char(0x80 | message.size());
    else frame += {'\xFE', char(message.size() >> 8), char(message.size())};
    return frame.append(4, '\0').append(message.begin(), message.end());
}

std::string AVisitToARoom() {
    const Bytes join =
        SerializeMessage(OperationRequest{operation::JOIN_ROOM,
                                          {{parameter::ROOM_NAME, std::string("arena")},
                                           {parameter::JOIN_MODE, std::to_underlying(JoinMode::JoinOrCreate)}}});
    const Bytes raise = SerializeMessage(
        OperationRequest{operation::RAISE_EVENT, {{parameter::EVENT_CODE, std::uint8_t(1)}, {parameter::DATA, 5}}});
    const std::string asked = ToBase64(join);
    return Frame({EnvelopeKind::Call, 1, procedure::SERVER_TIME}) +
           Frame({EnvelopeKind::Call, 2, procedure::MASTER, AsBytes(asked)}) +
           Frame({EnvelopeKind::JoinMatch, 3, {}, AsBytes("arena")}) +
           Frame({EnvelopeKind::MatchData, OpCodePhotonOperation, {}, join}) +
           Frame({EnvelopeKind::MatchData, OpCodePhotonOperation, {}, raise}) + Frame({EnvelopeKind::LeaveMatch});
}
}  // namespace

TEST(RoomServer, ServesThoseFirstWhoHaveTakenTheLeastOfItsTime) {
    const engine::LogTarget quiet([](auto...) {});
    backend::RoomRelay relay({.pollSeconds = 1e-9}, [](auto&, auto&) { return true; }, {});
    const auto connect = [&] {
        int ends[2];
        EXPECT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, ends), 0);
        relay.Add(std::make_unique<WebSocket>(engine::TcpStream(ends[1]), MAX_MESSAGE_SIZE, WebSocketRequest()));
        relay.Poll(0.01);
        return engine::TcpStream(ends[0]);
    };
    engine::TcpStream busy = connect(), modest = connect();
    std::array<char, engine::TcpStream::READ_SIZE> buffer;
    const auto ask = [&](engine::TcpStream& stream, int times) {
        while (stream.Read(buffer) > 0) {}
        for (; times > 0; --times) stream.Write(Frame({EnvelopeKind::Call, 1, procedure::SERVER_TIME}));
    };
    for (int i = 0; i < 3; ++i) {
        ask(busy, 100);
        relay.Poll(0.01);
    }
    ask(modest, 1);
    ask(busy, 1);
    relay.Poll(0.01);  // finds that there is no time for both
    ask(busy, 1);
    relay.Poll(0.01);
    EXPECT_GT(modest.Read(buffer), 0u);
    EXPECT_EQ(busy.Read(buffer), 0u);
    relay.Poll(0.01);
    EXPECT_GT(busy.Read(buffer), 0u);
}

FUZZ(RoomServer, Socket, AVisitToARoom()) {
    const engine::LogTarget quiet([](auto...) {});
    int ends[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
    const engine::TcpStream stranger(ends[0]);

    backend::RoomRelay relay({}, [](auto&, auto&) { return true; }, {});
    relay.Add(std::make_unique<WebSocket>(engine::TcpStream(ends[1]), MAX_MESSAGE_SIZE, WebSocketRequest()));
    std::ignore = write(stranger.Socket(), input.data(), input.size());
    for (int poll = 0; poll < 3; ++poll) relay.Poll(0.05);
    EXPECT_LE(relay.RoomCount(), 1u);
}

namespace {
constexpr std::string_view NEXT = "\n=>";

/// What three users send in turn: who it is, then an envelope. The payload of a call to the master is not yet Base64.
std::string ABattleOfThree() {
    std::string all;
    const auto add = [&](char who, const Envelope& envelope) {
        const Bytes bytes = envelope.ToBytes();
        all.append(all.empty() ? "" : NEXT).append(1, who).append(bytes.begin(), bytes.end());
    };
    const auto ask = [&](char who, std::uint8_t code, const Parameters& parameters) {
        const Bytes bytes = SerializeMessage(OperationRequest{code, parameters});
        if (code < operation::SET_PROPERTIES) add(who, {EnvelopeKind::Call, 1, procedure::MASTER, bytes});
        if (code >= operation::SET_PROPERTIES || code == operation::JOIN_ROOM)
            add(who, {EnvelopeKind::MatchData, OpCodePhotonOperation, {}, bytes});
    };
    const auto raise = [&](char who, std::uint8_t code, Value content, int receiver = 0) {
        Parameters parameters{
            {parameter::EVENT_CODE, code}, {parameter::DATA, std::move(content)}, {parameter::IS_BUFFERED, true}};
        if (receiver > 0) parameters.Set(parameter::TARGET_ACTORS, Array{receiver});
        ask(who, operation::RAISE_EVENT, parameters);
    };
    for (const char who : {'1', '2', '3'}) {
        const Table player{{property::USER_ID, std::string(1, who)}, {property::NICKNAME, std::string("Ann")}};
        ask(who, operation::JOIN_LOBBY, {});
        ask(who, operation::JOIN_ROOM,
            {{parameter::ROOM_NAME, std::string("arena")},
             {parameter::PLAYER_PROPERTIES, player},
             {parameter::PROPERTIES, Table{{"mp", 1}, {property::MAX_PLAYERS, 3}}},
             {parameter::LISTED_PROPERTIES, ToArray({"mp"})},
             {parameter::EXPECTED_USERS, ToArray({"3"})},
             {parameter::EMPTY_ROOM_TTL, 300},
             {parameter::JOIN_MODE, std::to_underlying(JoinMode::JoinOrCreate)}});
        add(who, {EnvelopeKind::Call, 2, procedure::SERVER_TIME});
    }
    raise('1', event::CREATE_OBJECT, ObjectCreation{100'001, 2, 1, false, "Drone"}.ToValue());
    raise('1', event::REMOTE_CALL, RemoteCall{100'001, "Land", {UnreadCustom{3, {1}}}}.ToValue());
    Array streams = StreamUpdates::Begin(1);
    StreamUpdates::Add(streams, 100'001, 0, {glm::vec3(1), glm::quat(), Bytes{1}});
    raise('1', event::STREAMS, streams);
    raise('1', event::HAND_OVER, HandOver{100'001, 2}.ToValue());
    raise('1', 100, UnreadCustom{5, Bytes(12)}, 2);
    ask('2', operation::SET_PROPERTIES, {{parameter::ACTOR, 2}, {parameter::PROPERTIES, Table{{"ping", 5}}}});
    ask('1', operation::SET_PROPERTIES,
        {{parameter::ACTOR, THE_ROOM}, {parameter::PROPERTIES, Table{{"mp", Value()}, {property::MASTER, 2}}}});
    add('3', {EnvelopeKind::Call, 3, procedure::PAUSE});
    add('1', {EnvelopeKind::LeaveMatch});
    raise('2', event::CLOSE_CONNECTION, 3);
    raise('2', event::DESTROY_OBJECT, 100'001);
    return all;
}
}  // namespace

FUZZ(RoomServer, Members, ABattleOfThree()) {
    constexpr std::size_t MOST_MESSAGES = 60;
    const engine::LogTarget quiet([](auto...) {});
    const auto readGrant = [](const std::string&, const std::string& master, const std::vector<std::string>& receivers,
                              const Value& content) {
        std::ignore = backend::ReadPotGrant(master, receivers, content);
    };
    backend::RoomRelay relay({}, [](auto&, auto&) { return true; },
                             {.companionsOf = [](auto&) { return std::vector<std::string>{"2", "3"}; },
                              .ownIdKey = "cp",
                              .mayMark = [](const std::string& user) { return user == "2"; },
                              .fixedKeys = {"lv", "gm"},
                              .memberWrites = {{{"stake", 0}}},
                              .pingKeys = {"ping"},
                              .onMasterEvent = readGrant});
    std::vector<engine::TcpStream> users;
    for (int user = 0; user < 3; ++user) {
        int ends[2];
        ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
        users.emplace_back(ends[0]);
        relay.Add(std::make_unique<WebSocket>(engine::TcpStream(ends[1]), MAX_MESSAGE_SIZE, WebSocketRequest()));
    }
    std::array<char, engine::TcpStream::READ_SIZE> answers;
    const auto poll = [&] {
        relay.Poll(0.05);
        try {
            for (engine::TcpStream& user : users)
                while (user.Read(answers) > 0) continue;
        } catch (const engine::ConnectionEnded&) {  // NOLINT(bugprone-empty-catch): as it should
        }
    };
    for (std::size_t count = 0, start = 0; count < MOST_MESSAGES && start < input.size(); ++count) {
        const std::size_t end = std::min(input.find(NEXT, start), input.size());
        const std::string_view text = input.substr(start, end - start);
        start = end + NEXT.size();
        if (text.empty()) continue;
        try {
            Envelope envelope = Envelope::Read(AsBytes(text.substr(1)));
            const std::string encoded = ToBase64(envelope.payload);
            if (envelope.name == procedure::MASTER) envelope.payload = AsBytes(encoded);
            if (envelope.payload.size() > 60'000) continue;  // Frame writes no longer ones
            users[std::size_t(text[0]) % users.size()].Write(Frame(envelope));
        } catch (const UnreadableBytes&) {          // NOLINT(bugprone-empty-catch): the target "Socket" sends such
        } catch (const engine::ConnectionEnded&) {  // NOLINT(bugprone-empty-catch): he was thrown out
        }
        poll();
    }
    poll();
    EXPECT_LE(relay.SocketCount(), 3u);
}
