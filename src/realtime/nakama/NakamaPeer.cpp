/*
 * Turns a client's calls into calls on one of three emulation layers, and hands what comes back to
 * the listener through a queue. Connect picks the layer by words in the address; only a first
 * connect to a master server opens the real connection, and later moves merely switch layers. The
 * two command methods have to be called again and again: one drives the current layer, the other
 * polls the connection and then runs the queued actions. The state changes partly at once and
 * partly inside those actions, so an action can tell that it has been overtaken.
 */
#include "realtime/nakama/NakamaPeer.h"

#include "realtime/Client.h"
#include "realtime/nakama/emulation/NakamaPing.h"

namespace Nakama::Realtime {

using namespace realtime;
using engine::LogError;
using engine::LogInfo;
using engine::LogWarning;

namespace {
constexpr int REPORTED_QUEUE_DELAY_MS = 100, CLOCK_RETRY_MS = 1000;
constexpr double MILLISECONDS = 1000;
/// So many clock answers follow each other quickly before the client's slower rhythm is enough.
constexpr int QUICK_CLOCK_ANSWERS = 8;
/// By which two computers' clocks may run apart.
constexpr double GREATEST_DRIFT = 1e-4;

// Disconnect hands these states to the current layer and leaves the real connection standing for
// the next server.
bool IsMovingBetweenServers(ClientState state) {
    using enum ClientState;
    return state == DisconnectingFromMasterServer || state == DisconnectingFromGameServer ||
           state == DisconnectingFromNameServer;
}

/// None unless the response grants a room.
const std::string* MatchIdOf(const OperationResponse& response) {
    using namespace operation;
    const bool isAboutRoom =
        response.code == JOIN_RANDOM_ROOM || response.code == JOIN_ROOM || response.code == CREATE_ROOM;
    const Table* data = Find<Table>(response.parameters, parameter::DATA);
    if (!isAboutRoom || response.returnCode != result::OK || !data) return nullptr;
    const auto* id = Find<std::string>(*data, parameter::MATCH_ID);
    // An empty id counts as none, since EnqueueResponse would otherwise overwrite the stored match
    // id with nothing.
    return id && !id->empty() ? id : nullptr;
}

/// In seconds. A battle goes on after an interruption, but the server gives a master up sooner if others need him.
double LongestSilence(const Client& client) {
    // With two players in the room the master gets 10 seconds and the other 30; a master who is
    // alone gets 30 as well.
    const auto room = client.CurrentRoom();
    return room && client.IsMasterClient() && room->PlayerCount() > 1 ? 10 : 30;
}
}  // namespace

NakamaPeer::NakamaPeer(Client& client, PeerListener& listener, PeerOptions options)
    : _client(client), _listener(listener), _options(std::move(options)) {}

// The body runs before any member is destroyed, so what the connection reports during its cleanup
// still finds the queue and the layers. Statuses queued here are dropped with the queue.
NakamaPeer::~NakamaPeer() { _connectionManager->Cleanup(StatusCode::Disconnect); }

// True means only that the attempt has begun; its outcome reaches the listener as a status. The
// proxy address is logged and otherwise unused.
bool NakamaPeer::Connect(const std::string& address, const std::string& proxyAddress, const std::string& appId) {
    LogInfo("NakamaPeer: Connect to '{}', {} a proxy, as '{}'.", address, proxyAddress.empty() ? "without" : "ignoring",
            appId);
    if (_connectionManager->IsConnected()) {
        // If the address names neither server, the kind that the client itself reports is kept.
        ServerKind server = _client.Server();
        if (address.contains("masterserver")) server = ServerKind::MasterServer;
        else if (address.contains("gameserver")) server = ServerKind::GameServer;
        else LogWarning("NakamaPeer: Could not determine the server type from '{}'.", address);
        SwitchEmulationLayer(server);
    } else if (address.contains("nameserver")) {
        // The name server is emulated without a real connection, so its layer is told at once,
        // below.
        SwitchEmulationLayer(ServerKind::NameServer);
    } else if (address.contains("masterserver")) {
        SwitchEmulationLayer(ServerKind::MasterServer);
        // OnConnect is not called on this path, because OnNakamaConnectionEstablished does that
        // once the socket stands.
        return ConnectToRegion();
    } else {
        LogError("NakamaPeer: Unexpected connection attempt to '{}' while not connected.", address);
        // A game server is reached only over a connection that already stands, so its address is
        // refused here.
        return false;
    }
    _currentEmulationLayer->OnConnect();
    return true;
}

bool NakamaPeer::ConnectToRegion() {
    const std::string& region = _client.CloudRegion();
    if (region.empty())
        LogWarning("NakamaPeer: No region specified for connection. Defaulting to the first configured server.");
    const std::optional<NakamaServer> server = _client.nakamaSettings.GetServerByRegion(region);
    if (!server) {
        LogError("NakamaPeer: No server configuration was found for region '{}'.",
                 region.empty() ? "default (first in list)" : region);
        // The caller gets false at once, while the listener hears of the failure in a dispatch and
        // not inside this call.
        EnqueueStatus(StatusCode::ExceptionOnConnect);
        return false;
    }
    // The old estimate may belong to another server's clock, and the old round trip to another
    // line, which would be averaged into the new one.
    ForgetServerTime();
    _connectionManager->ConnectAsync(*server, GetOrCreateDeviceId(_options), _client.appVersion, _client.appId);
    return true;
}

// Neither the old layer nor the new one is told of the switch; whoever calls this has to see to
// OnConnect.
void NakamaPeer::SwitchEmulationLayer(ServerKind server) {
    switch (server) {
        case ServerKind::MasterServer: _currentEmulationLayer = &_masterServerEmulation; break;
        case ServerKind::GameServer: _currentEmulationLayer = &_gameServerEmulation; break;
        case ServerKind::NameServer: _currentEmulationLayer = &_nameServerEmulation; break;
    }
    LogInfo("NakamaPeer: Switched emulation layer to {}.", engine::NameOf(server));
}

void NakamaPeer::Disconnect() {
    if (_state == PeerState::Disconnected || _state == PeerState::Disconnecting) return;
    if (IsMovingBetweenServers(_client.State()) && _currentEmulationLayer)
        return _currentEmulationLayer->OnDisconnect();
    if (!_connectionManager->IsConnected())
        LogInfo("NakamaPeer: Disconnect called with no active socket. Triggering disconnect logic manually.");
    // This comes before the cleanup, which may lead to OnNakamaConnectionClosed. In the other
    // order, Disconnecting would overwrite the final Disconnected set there.
    _state = PeerState::Disconnecting;
    _connectionManager->Cleanup(StatusCode::Disconnect);
}

void NakamaPeer::StopThread() {
    _connectionManager->Cleanup(StatusCode::Disconnect);
    _gameServerEmulation.Cleanup();
    // Cleared after the cleanup, so that the statuses which it queues are dropped too and no later
    // dispatch delivers them.
    _mainThreadExecutionQueue.clear();
    _currentEmulationLayer = nullptr;
    _state = PeerState::Disconnected;
    ForgetServerTime();
}

void NakamaPeer::ForgetServerTime() {
    _clockBounds.reset();
    _clockAnswers = 0;
    // This also calls off a question that was planned for later.
    _askClockAfter.reset();
    _roundTripTime.reset();
}

double NakamaPeer::Silence() const {
    const NakamaSocket* socket = _connectionManager->Socket();
    return socket ? socket->Silence() : 0;
}

/// While the line is interrupted no streams are sent, since all of them would arrive late and hold up what follows.
bool NakamaPeer::Send(const OperationRequest& request) {
    const bool isStream = ValueOr(request.parameters, parameter::EVENT_CODE, std::uint8_t(0)) == event::STREAMS;
    // Other requests still go to the layer during an interruption. The false tells the caller that
    // the stream was not sent.
    if (isStream && IsInterrupted()) return false;
    Trace("net-cmd >>> SendOperation: {}", request);
    if (_currentEmulationLayer) return _currentEmulationLayer->OnSendOperation(request);
    LogWarning("NakamaPeer: No emulation layer active. Dropping Op {}.", request.code);
    return false;
}

void NakamaPeer::SendOutgoingCommands() {
    if (_connectionManager->IsConnected() && _currentEmulationLayer) _currentEmulationLayer->Service();
}

void NakamaPeer::DispatchIncomingCommands() {
    // Set anew before each poll, which enforces it, because the room, its master and the number of
    // players can change between two dispatches.
    if (NakamaSocket* socket = _connectionManager->Socket()) socket->longestSilence = LongestSilence(_client);
    _connectionManager->Poll();
    // Set after the poll, so an answer taken within a poll is measured against the poll before.
    // Asked at 1000, with that poll done at 1040 and the answer read at 1056, it counts 40 ms,
    // since it may have lain unread from 1040 on.
    _lastPoll = ConnectionTime();
    if (_askClockAfter && MillisecondsSince(*_askClockAfter) >= CLOCK_RETRY_MS) FetchServerTimestamp();
    // Actions queued by other actions run in the same dispatch, since the loop goes on until the
    // queue is empty.
    while (!_mainThreadExecutionQueue.empty()) {
        // Moved out before it runs, because an action may queue more or lead to StopThread, which
        // clears the queue.
        QueuedAction next = std::move(_mainThreadExecutionQueue.front());
        _mainThreadExecutionQueue.pop_front();
        if (const int delay = MillisecondsSince(next.EnqueueTime); delay > REPORTED_QUEUE_DELAY_MS)
            LogWarning("[NakamaPeer] High delay in main thread queue: {}ms. This indicates main thread lag.", delay);
        next.Action();
    }
}

void NakamaPeer::FetchServerTimestamp() {
    // Without this, every dispatch would ask again while the answer is on its way.
    _askClockAfter.reset();
    if (!_connectionManager->IsConnected())
        return LogWarning("NakamaPeer: Cannot fetch server time. Not connected to Nakama.");
    Trace("NakamaPeer: Fetching server time...");
    _connectionManager->FetchServerTimestampAsync([this](const auto& timestamp) {
        if (timestamp) return TakeServerTime(*timestamp);
        // A cancelled question means that the socket was closed, so none is planned. After other
        // failures a dispatch asks again once 1000 ms have passed.
        if (timestamp.error().isCancelled) return;
        LogWarning("NakamaPeer: Fetching server time failed: {}", timestamp.error().message);
        _askClockAfter = ConnectionTime();
    });
}

/// The server read its clock at some time between the question and the answer, so each answer bounds the offset from
/// both sides. Together they pin it down, and one that was held up does no harm.
void NakamaPeer::TakeServerTime(const NakamaConnectionManager::ServerTimestamp& timestamp) {
    const std::int64_t now = ConnectionTime();
    // Asked at 1000 and answered at 1100 with a server time of 5050, the offset lies between 3950
    // and 4050. The middle, 4000, is then wrong by 50 ms at most.
    ClockBounds offset{timestamp.serverTime - now, timestamp.serverTime - timestamp.askedAt, now};
    if (_clockBounds) {
        // Old bounds loosen with age, by 1 ms and another for every full 10 seconds: after 65
        // seconds by 7 ms.
        const auto drift = 1 + std::int64_t(double(now - _clockBounds->knownAt) * GREATEST_DRIFT);
        // The overlap of old and new: 3950 to 4050 with a drift of 1, met by 3990 to 4120, gives
        // 3990 to 4051.
        const ClockBounds closer{std::max(offset.least, _clockBounds->least - drift),
                                 std::min(offset.most, _clockBounds->most + drift), now};
        if (closer.least <= closer.most) offset = closer;
        else _clockAnswers = 0;  // one of the clocks has jumped
    }
    _clockBounds = offset;
    // Answers one to seven each plan another question, using the same pause as a retry; the eighth
    // does not.
    if (++_clockAnswers < QUICK_CLOCK_ANSWERS) _askClockAfter = now;

    NoteRoundTrip(RoundTripSince(timestamp.askedAt));
    Trace("NakamaPeer: RTT: {}ms, server time: {}ms, offset: {}ms. The server time stamp is available.",
          now - timestamp.askedAt, timestamp.serverTime, offset.Middle());
}

// None until the first answer has come. Afterwards a local 12000 ms with an offset of 4000 gives
// 16 seconds.
std::optional<double> NakamaPeer::ServerTime() const {
    return _clockBounds.transform(
        [&](const ClockBounds& offset) { return double(ConnectionTime() + offset.Middle()) / MILLISECONDS; });
}

std::int64_t NakamaPeer::ConnectionTime() const { return std::llround(engine::Time().real * MILLISECONDS); }

/// A stall that is over counts no longer: its one late answer would seem a slow line for seconds.
void NakamaPeer::NoteRoundTrip(int milliseconds) {
    const int before = _roundTripTime.value_or(milliseconds);
    // With 100 before, 300 gives 200 and 60 gives 80, but 40 is less than half and replaces it
    // outright. The first value is averaged with itself and so stands as it is.
    _roundTripTime = milliseconds < before / 2 ? milliseconds : std::midpoint(milliseconds, before);
}

std::unique_ptr<RegionPing> NakamaPeer::MakeRegionPing() { return std::make_unique<Emulation::Name::NakamaPing>(); }

// Connected is set only when the action runs, right before the listener is told, so the state and
// the status agree inside the callback.
void NakamaPeer::ReportConnect() {
    _state = PeerState::Connecting;
    EnqueueMainThreadAction([this] {
        if (_state != PeerState::Connecting) return;  // a disconnect has overtaken it
        _state = PeerState::Connected;
        _listener.OnStatusChanged(StatusCode::Connect);
    });
}

// Ends only the emulated server; the real connection is not touched here.
void NakamaPeer::ReportDisconnect() {
    _state = PeerState::Disconnecting;
    EnqueueMainThreadAction([this] {
        if (_state != PeerState::Disconnecting) return;  // the connection has ended, which is reported instead
        _state = PeerState::Disconnected;
        _listener.OnStatusChanged(StatusCode::Disconnect);
    });
}

void NakamaPeer::OnNakamaConnectionEstablished() {
    if (!_connectionManager->IsConnected() || !_currentEmulationLayer) return;
    _currentEmulationLayer->OnConnect();
    FetchServerTimestamp();
}

void NakamaPeer::OnNakamaConnectionClosed(StatusCode status) {
    _gameServerEmulation.Cleanup();
    _currentEmulationLayer = nullptr;
    // Set at once and not in an action, so that a ReportConnect or ReportDisconnect still in the
    // queue finds its state gone and stays silent.
    _state = PeerState::Disconnected;
    EnqueueStatus(status);
    // The listener hears Disconnect last in either case, and just once when that is the status
    // itself.
    if (status != StatusCode::Disconnect) EnqueueStatus(StatusCode::Disconnect);
}

void NakamaPeer::EnqueueMainThreadAction(std::move_only_function<void()> action) {
    // The time is kept so that the dispatch can warn of actions that waited more than 100 ms.
    _mainThreadExecutionQueue.push_back({std::move(action), ConnectionTime()});
}

void NakamaPeer::EnqueueStatus(StatusCode status) {
    EnqueueMainThreadAction([this, status] { _listener.OnStatusChanged(status); });
}

void NakamaPeer::EnqueueResponse(OperationResponse response) {
    // Stored before the response is queued, so the id is in place when the listener reacts by
    // moving to the game server.
    if (const std::string* id = _currentEmulationLayer == &_masterServerEmulation ? MatchIdOf(response) : nullptr) {
        LogInfo("NakamaPeer: Intercepted MatchID '{}' from Master response. Storing for GameServer join.", *id);
        _gameServerEmulation.NextMatchId = *id;
    }
    EnqueueMainThreadAction(
        [this, response = std::move(response)]() mutable { _listener.OnOperationResponse(std::move(response)); });
}

void NakamaPeer::EnqueueEvent(EventData event) {
    EnqueueMainThreadAction([this, event = std::move(event)]() mutable { _listener.OnEvent(std::move(event)); });
}

}  // namespace Nakama::Realtime
