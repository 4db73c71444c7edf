/*
 * Signs a player in without any screens: the constructor writes an account and a session straight
 * into the backend's world, then points a realtime client at the room server on this machine.
 * Handlers set up at construction gather events, rooms, refusals and the cause of a disconnection
 * into members. Calls that need an answer send their request and pass a condition to one waiting
 * routine, which runs the stage's frames until the handlers or the client's state meet it. Object
 * events are raised without waiting, and what comes back is picked out of the gathered events by
 * code.
 */
#include "support/Guest.h"

#include "backend/World.h"
#include "backend/rooms/RoomServer.h"
#include "engine/crypto/Digest.h"
#include "realtime/nakama/NakamaClient.h"

using namespace realtime;
using engine::On;

namespace {
/// Guests share a device, as two games on one machine do.
Client& MakeClient(Stage& stage) {
    stage.Get<engine::Settings>();  // starts the stage
    return stage.services.Create<Nakama::Realtime::NakamaClient>(AppSettings{.appId = "guest", .appVersion = "1"},
                                                                 Nakama::Realtime::PeerOptions{"the guests' device"});
}
}  // namespace

Guest::Guest(Stage& stage, backend::LocalServer& server, const std::string& nickName)
    : client(MakeClient(stage)), _stage(stage), _server(server) {
    // The id set in this block is read just below, so the block must have run by the time Visit
    // returns. The token is captured by value, since the client keeps the function after the
    // block's locals are gone.
    server.Visit([&](backend::World& world) {
        const backend::Account account = world.accounts.Create(engine::RandomSecretHex(16));
        playerId = account.playerId;
        client.sessionToken = [token = world.accounts.BeginSession(account)] { return token; };
    });
    userId = std::to_string(playerId);
    client.LocalPlayer().SetUserId(userId);
    client.LocalPlayer().SetNickName(nickName);

    const engine::Json settings = server.ClientSettings()["realtime"];
    const engine::Json region = settings["nakamaConfig"]["regions"][0];
    // Only the port comes from the running room server; the id, host, security and key are those
    // the server hands to clients in its settings.
    client.nakamaSettings.SetMasterServers({{region["id"].AsString(),
                                             {region["host"].AsString(), server.Rooms().Port(),
                                              region["secure"].AsBool(), settings["serverKey"].AsString()}}});
    client.SetNetworkBackend(Backend::OpenSource);
    Listen();
}

Guest::~Guest() {
    client.Disconnect();
    client.DestroyNow();
}

void Guest::Listen() {
    // Both kinds of event go into one list in the order they arrive, so Got can find either by its
    // code.
    for (auto* events : {&client.onEvent, &client.onObjectEvent})
        events->Add(On(&client, [this](const EventData& event) { _events.push_back(event); }));
    for (auto* refusal : {&client.onCreateRoomFailed, &client.onJoinRoomFailed})
        refusal->Add(On(&client, [this](int code, const std::string& message) {
            _refusal = fmt::format("{} ({})", message, code);
        }));
    client.onDisconnected.Add(On(&client, [this](DisconnectCause cause) { disconnectCause = cause; }));
    client.onJoinedLobby.Add(On(&client, [this] { lobby.clear(); }));
    // A list tells only what has changed: removed rooms are erased, the others are added or
    // overwritten. That is why the lobby is cleared on joining, and not at each list.
    client.onRoomListUpdate.Add(On(&client, [this](const std::vector<RoomInfo>& rooms) {
        ++_listsHeard;
        for (const RoomInfo& room : rooms) {
            if (room.removedFromList) lobby.erase(room.name);
            else lobby[room.name] = room;
        }
    }));
}

void Guest::Await(bool isSent, const std::function<bool()>& isDone) {
    if (!isSent)
        throw std::runtime_error(fmt::format("the guest cannot do that as {}", engine::NameOf(client.State())));
    // A refusal left from an earlier call would end the wait at once.
    _refusal.reset();
    _stage.RunUntil([&] { return isDone() || _refusal || !client.IsConnected(); });
    // The condition is asked again because the frames may also have stopped for a refusal or a
    // lost connection. Without a refusal, the message puts it down to the connection.
    if (!isDone()) throw std::runtime_error("the guest was refused: " + _refusal.value_or("he is disconnected"));
}

Guest& Guest::Connect() {
    if (client.IsConnected()) return *this;
    // The state alone is not enough: Stream stamps its updates with the client's time, so the wait
    // lasts until that is above zero.
    Await(client.ConnectUsingSettings(),
          [&] { return client.State() == ClientState::ConnectedToMasterServer && client.Time() > 0; });
    // Cleared only after success, so a cause seen later belongs to this connection, while a failed
    // attempt keeps its own.
    disconnectCause.reset();
    return *this;
}

Guest& Guest::JoinLobby() {
    // Waits for the count to pass its earlier value, so a list heard on a former visit does not
    // count as the answer.
    Await(Connect().client.JoinLobby(), [&, before = _listsHeard] { return _listsHeard > before; });
    return *this;
}

Guest& Guest::Create(const std::string& room, const RoomOptions& options) {
    Await(Connect().client.CreateRoom(room, options), [&] { return client.InRoom(); });
    return *this;
}

Guest& Guest::Join(const std::string& room) {
    Await(Connect().client.JoinRoom(room), [&] { return client.InRoom(); });
    return *this;
}

Guest& Guest::Leave() {
    Await(client.LeaveRoom(), [&] { return client.State() == ClientState::ConnectedToMasterServer; });
    return *this;
}

int Guest::Instantiate(const std::string& templatePath, glm::vec3 position, Array data, bool isRoomObject) {
    // Ids start at one past the actor's base: actor 2 gets 2 * VIEW_IDS_PER_ACTOR + 1, then + 2.
    // The count never goes down, so a destroyed object's id is not used again. Room objects take
    // their ids from the same range, though they have no owner.
    const ObjectCreation creation{.instantiationId = ActorNumber() * VIEW_IDS_PER_ACTOR + _viewCount + 1,
                                  .owner = isRoomObject ? NO_OWNER : ActorNumber(),
                                  .isRoomObject = isRoomObject,
                                  .templatePath = templatePath,
                                  .position = position,
                                  .data = std::move(data)};
    ++_viewCount;
    client.RaiseObjectEvent(event::CREATE_OBJECT, creation.ToValue());
    return creation.instantiationId;
}

void Guest::Stream(int viewId, Array values) {
    Array content = StreamUpdates::Begin(client.Time());
    StreamUpdates::Add(content, viewId, 0, std::move(values));
    client.RaiseObjectEvent(event::STREAMS, std::move(content));
}

void Guest::Call(int viewId, const std::string& method, Array arguments) {
    client.RaiseObjectEvent(event::REMOTE_CALL, RemoteCall{viewId, method, std::move(arguments)}.ToValue());
}

void Guest::Destroy(int viewId) { client.RaiseObjectEvent(event::DESTROY_OBJECT, viewId); }

std::vector<EventData> Guest::Got(std::uint8_t code) const {
    std::vector<EventData> found;
    // Copies without removing, so asking twice gives the same events again, including those of
    // rooms he has since left.
    std::ranges::copy_if(_events, std::back_inserter(found),
                         [&](const EventData& event) { return event.code == code; });
    return found;
}

backend::ConnectionFaults& Guest::Faults() { return _server.Rooms().FaultsOf(userId); }
