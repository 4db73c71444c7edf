#include <sys/epoll.h>
#include <sys/socket.h>

#include <fstream>

#include "Aim.h"
#include "backend/LocalServer.h"
#include "backend/World.h"
#include "backend/http/Listening.h"
#include "engine/network/TcpStream.h"
#include "realtime/nakama/NakamaClient.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Program.h"

using namespace realtime;
using engine::Json;

/// Streams about as much as a soldier does.
class BenchStreamer : public engine::Component, public Observable {
public:
    void OnWriteStream(StreamWriter& stream) override {
        for (int i = 0; i < 4; ++i) stream.SendNext(glm::vec3(1, 2, 3));
    }
    void OnReadStream(StreamReader&, const MessageInfo&) override {}
};
COMPONENT(BenchStreamer);

namespace {

constexpr int CLIENTS = 500, ROOMS = 50, UPDATE_BYTES = 120;
constexpr double FRAME = 1. / 60, UPDATE_INTERVAL = 0.05, LOAD_SECONDS = 4;

double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}
double WallTime() { return SecondsOf(CLOCK_MONOTONIC); }

/// Clients with accounts, and their way into the rooms. They are dealt out in turn, so that a room's players do not
/// all send at the same moment.
struct Players : Bench {
    void Add(backend::LocalServer& server, int count) {
        server.Visit([&](backend::World& world) {
            for (int i = 0; i < count; ++i) {
                Client& client = services.Create<Nakama::Realtime::NakamaClient>();
                const backend::Account account = world.accounts.Create(std::to_string(i));
                client.sessionToken = [token = world.accounts.BeginSession(account)] { return token; };
                client.LocalPlayer().SetUserId(std::to_string(account.playerId));
                client.SetNetworkBackend(Backend::OpenSource);
                client.onConnectedToMaster.Add(
                    engine::On([&client, i] { client.JoinOrCreateRoom(std::to_string(i % ROOMS)); }));
                clients.push_back(&client);
            }
        });
    }
    void EnterRooms(const Json& serverSettings, const std::function<void()>& runFrame) {
        const Json& realtime = serverSettings["realtime"];
        const auto port = int(realtime["nakamaConfig"]["regions"][0]["port"].AsInteger());
        for (Client* client : clients) {
            client->nakamaSettings.SetMasterServers(
                {{"local", {"127.0.0.1", port, false, realtime["serverKey"].AsString()}}});
            client->ConnectUsingSettings();
        }
        for (; !std::ranges::all_of(clients, &Client::InRoom); runFrame())
            if (!std::ranges::all_of(clients, &Client::IsConnected)) throw std::runtime_error("a client was refused");
    }
    /// Rests, then runs a frame that is as long as the real time since the last.
    void RunRealFrame(double rest) {
        std::this_thread::sleep_for(std::chrono::duration<double>(rest));
        const double now = WallTime();
        loop.RunFrame(now - std::exchange(lastFrame, now));
    }

    std::vector<Client*> clients;
    double lastFrame = WallTime();
};

void FrameOfAClientThatStreamsTenObjects(benchmark::State& state) {
    Players bench;
    engine::WriteFile(bench.DataFolder() / "resources/Streamer.scene", "streamer: NetworkView, BenchStreamer");
    bench.resources.LayOver(bench.DataFolder());
    backend::LocalServer server(bench.DataFolder());
    bench.Add(server, 1);
    auto& objects = bench.services.Create<NetworkObjects>(*bench.clients[0]);
    bench.EnterRooms(server.ClientSettings(), [&] { bench.loop.RunFrameAhead(FRAME); });
    for (int i = 0; i < 10; ++i)
        if (!objects.Instantiate("Streamer", {}, {1, 0, 0, 0})) throw std::runtime_error("there is no object");
    for (auto _ : state) bench.loop.RunFrameAhead(FRAME);
}
AIM(FrameOfAClientThatStreamsTenObjects, Under, 0.05);

void FromConnectToRoom(benchmark::State& state) {
    Players bench;
    backend::LocalServer server(bench.DataFolder());
    bench.Add(server, 1);
    for (auto _ : state) {
        bench.EnterRooms(server.ClientSettings(), [&] { bench.RunRealFrame(FRAME); });
        bench.clients[0]->Disconnect();
        bench.loop.RunFrame(0);
    }
}
BENCHMARK(FromConnectToRoom)->Iterations(3);

/// What the server's own process took under the load.
struct Load {
    double processorShare, processorPerMessage;
    double delay;  ///< of 99 in 100 updates, from the sender's socket to the receiver's callback
    int megabytes;
};

int PeakMegabytes(int process) {
    std::ifstream status(fmt::format("/proc/{}/status", process));
    int kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == "VmHWM:") status >> kilobytes;
    return kilobytes / 1024;
}

/// An update, and with every tenth an event, in one socket message.
void SendUpdate(Client& client, int number) {
    Array content = StreamUpdates::Begin(WallTime());
    StreamUpdates::Add(content, client.LocalPlayer().ActorNumber() * VIEW_IDS_PER_ACTOR + 1, 0, {Bytes(UPDATE_BYTES)});
    client.RaiseObjectEvent(event::STREAMS, std::move(content));
    if (number % 10 == 0) client.RaiseEvent(1, number);
    client.SendAllOutgoingCommands();
}

Load MeasureLoad() {
    backend::RaiseLimitOfOpenFiles();
    std::vector<double> delays;
    std::int64_t messages = 0;
    Players bench;
    bench.Add(*std::make_unique<backend::LocalServer>(bench.DataFolder()), CLIENTS);
    const engine::Path settings = bench.DataFolder() / "rooms.json";
    engine::WriteFile(settings,
                      R"({"server": {"rooms": {"socketsOfAnAddress": 2000, "sentBytesOfAnAddress": 1000000000}}})");
    Program server("backend", {"--data", bench.DataFolder(), "--settings", settings});
    bench.EnterRooms(Json::Parse(engine::ReadFile(server.ReadAfter("settings: ")).value()),
                     [&] { bench.RunRealFrame(0); });
    for (Client* client : bench.clients) {
        const int actor = client->LocalPlayer().ActorNumber();
        const ObjectCreation creation{
            .instantiationId = actor * VIEW_IDS_PER_ACTOR + 1, .owner = actor, .templatePath = "Unit"};
        client->RaiseObjectEvent(event::CREATE_OBJECT, creation.ToValue());
        client->onObjectEvent.Add(engine::On([&, lastFrame = std::int64_t()](const EventData& event) mutable {
            messages += std::exchange(lastFrame, engine::Time().frame) != engine::Time().frame;  // one batch at least
            if (const auto updates = StreamUpdates::Read(event.CustomData()))
                delays.push_back(WallTime() - updates->time);
        }));
    }

    clockid_t serverClock{};
    clock_getcpuclockid(server.Id(), &serverClock);
    const double start = WallTime(), processorAtStart = SecondsOf(serverClock);
    for (int sent = 0; WallTime() < start + LOAD_SECONDS; bench.RunRealFrame(0))
        for (const double due = (WallTime() - start) / UPDATE_INTERVAL * CLIENTS; sent < due; ++sent, ++messages)
            SendUpdate(*bench.clients[sent % CLIENTS], sent / CLIENTS);
    const double processor = SecondsOf(serverClock) - processorAtStart;
    std::ranges::sort(delays);
    return {processor / LOAD_SECONDS, processor / double(messages), delays.at(delays.size() * 99 / 100),
            PeakMegabytes(server.Id())};
}

void ReportLoad(benchmark::State& state, double Load::* figure) {
    static const Load load = MeasureLoad();
    for (auto _ : state) state.SetIterationTime(load.*figure);
    state.SetLabel(fmt::format("{} clients, {} MB (aim: 200)", CLIENTS, load.megabytes));
}

/// Processor time for each message that a bare echo reads or writes, over as many sockets.
void RoomLoadBareEchoPerMessage(benchmark::State& state) {
    constexpr int ROUNDS = 80;
    backend::RaiseLimitOfOpenFiles();
    const engine::TcpStream listener(socket(AF_INET, SOCK_STREAM, 0)), ready(epoll_create1(0));
    listen(listener.Socket(), CLIENTS);
    const std::string end = listener.OwnEnd();
    std::vector<engine::TcpStream> clients, echoes;
    for (std::uint32_t index = 0; index < CLIENTS; ++index) {
        clients.push_back(engine::TcpStream::Connect("127.0.0.1", std::stoi(end.substr(end.find(':') + 1))));
        int accepted = -1;
        while (accepted < 0) accepted = accept(listener.Socket(), nullptr, nullptr);
        epoll_event wanted{.events = EPOLLIN, .data = {.u32 = index}};
        epoll_ctl(ready.Socket(), EPOLL_CTL_ADD, echoes.emplace_back(accepted).Socket(), &wanted);
    }

    std::array<char, UPDATE_BYTES> bytes{};
    std::array<epoll_event, CLIENTS> events;
    double processor = 0;
    for (int round = 0; round < ROUNDS; ++round) {
        for (auto& client : clients) client.Write({bytes.data(), bytes.size()});
        const double start = SecondsOf(CLOCK_THREAD_CPUTIME_ID);
        for (int echoed = 0; echoed < CLIENTS;)
            for (int i = 0, count = epoll_wait(ready.Socket(), events.data(), CLIENTS, -1); i < count; ++i, ++echoed) {
                engine::TcpStream& echo = echoes[events[i].data.u32];
                echo.Write({bytes.data(), echo.Read(bytes)});
            }
        processor += SecondsOf(CLOCK_THREAD_CPUTIME_ID) - start;
        for (auto& client : clients) client.Read(bytes);
    }
    for (auto _ : state) state.SetIterationTime(processor / (2. * ROUNDS * CLIENTS));
}
BENCHMARK(RoomLoadBareEchoPerMessage)->UseManualTime()->Iterations(1);

const bool HAS_AIMS = [] {
    const std::pair<const char*, double Load::*> figures[] = {
        {"RoomLoadProcessorPerSecond", &Load::processorShare},
        {"RoomLoadProcessorPerMessage", &Load::processorPerMessage},
        {"RoomLoadDelayOf99In100", &Load::delay}};
    for (const auto& [name, figure] : figures)
        benchmark::RegisterBenchmark(name, ReportLoad, figure)->UseManualTime()->Iterations(1);
    Aim::Under("RoomLoadProcessorPerSecond", 1000);
    Aim::Within("RoomLoadProcessorPerMessage", 3, "RoomLoadBareEchoPerMessage");
    Aim::Under("RoomLoadDelayOf99In100", 30);
    Aim::Under("FromConnectToRoom", 300);
    return true;
}();

}  // namespace
