#pragma once
#include <deque>

#include "realtime/ClientState.h"
#include "realtime/Peer.h"
#include "realtime/nakama/NakamaConnectionManager.h"
#include "realtime/nakama/PeerOptions.h"
#include "realtime/nakama/emulation/GameServerEmulation.h"
#include "realtime/nakama/emulation/MasterServerEmulation.h"
#include "realtime/nakama/emulation/NameServerEmulation.h"

namespace realtime {
class Client;
}

namespace Nakama::Realtime {

/// Emulates the name, master and game server for a client, over one connection to the room server. Each call goes to
/// the emulation layer of the server to which the client believes to be connected; all answers go through one queue.
class NakamaPeer : public realtime::Peer {
public:
    /// The listener is the client itself, except in tests.
    NakamaPeer(realtime::Client& client, realtime::PeerListener& listener, PeerOptions options);
    ~NakamaPeer() override;

    realtime::PeerState State() const override { return _state; }
    bool Connect(const std::string& address, const std::string& proxyAddress, const std::string& appId) override;
    void Disconnect() override;
    void StopThread() override;
    bool Send(const realtime::OperationRequest& request) override;
    void SendOutgoingCommands() override;
    void DispatchIncomingCommands() override;
    void FetchServerTimestamp() override;
    std::optional<double> ServerTime() const override;
    std::optional<int> RoundTripTime() const override { return _roundTripTime; }
    double Silence() const override;
    std::unique_ptr<realtime::RegionPing> MakeRegionPing() override;

    // ---- for the layers and the connection
    realtime::Client& ListenerClient() const { return _client; }
    void SetState(realtime::PeerState state) { _state = state; }
    /// For a layer: reports to the client that the layer's server is connected, or disconnected.
    void ReportConnect();
    void ReportDisconnect();
    void OnNakamaConnectionEstablished();
    void OnNakamaConnectionClosed(realtime::StatusCode status);

    void EnqueueMainThreadAction(std::move_only_function<void()> action);
    void EnqueueStatus(realtime::StatusCode status);
    void EnqueueResponse(realtime::OperationResponse response);
    void EnqueueEvent(realtime::EventData event);

    /// Milliseconds of the engine's real time.
    std::int64_t ConnectionTime() const;
    int MillisecondsSince(std::int64_t time) const { return int(ConnectionTime() - time); }
    /// For an answer that is being taken: how long it was on its way, without the frame in which it may have lain
    /// unread.
    int RoundTripSince(std::int64_t askedAt) const { return int(std::max<std::int64_t>(_lastPoll - askedAt, 0)); }
    void NoteRoundTrip(int milliseconds);

    bool Logs(DebugLevel level) const { return _options.debugLevel >= level; }
    /// Logs at the level Info. A message among the arguments is described only then.
    template <class... Args> void Trace(std::string_view text, const Args&... args) const {
        if (Logs(DebugLevel::Info)) engine::LogLine(fmt::format(fmt::runtime(text), Described(args)...));
    }

private:
    struct QueuedAction {
        std::move_only_function<void()> Action;
        std::int64_t EnqueueTime;
    };

    /// Milliseconds by which the server's clock is ahead of this one.
    struct ClockBounds {
        std::int64_t Middle() const { return std::midpoint(least, most); }
        std::int64_t least, most, knownAt;
    };

    static auto Described(const auto& value) {
        if constexpr (requires { realtime::ToString(value); }) return realtime::ToString(value);
        else return value;
    }
    bool ConnectToRegion();
    void SwitchEmulationLayer(realtime::ServerKind server);
    void TakeServerTime(const NakamaConnectionManager::ServerTimestamp& timestamp);
    void ForgetServerTime();

    realtime::Client& _client;
    realtime::PeerListener& _listener;
    PeerOptions _options;
    realtime::PeerState _state = realtime::PeerState::Disconnected;
    std::deque<QueuedAction> _mainThreadExecutionQueue;
    std::int64_t _lastPoll = 0;
    std::optional<ClockBounds> _clockBounds;
    int _clockAnswers = 0;
    std::optional<std::int64_t> _askClockAfter;  ///< a pause follows this moment
    std::optional<int> _roundTripTime;

    engine::Owned<NakamaConnectionManager> _connectionManager = engine::MakeOwned<NakamaConnectionManager>(*this);
    Emulation::Name::NameServerEmulation _nameServerEmulation{*this};
    Emulation::Master::MasterServerEmulation _masterServerEmulation{*this, *_connectionManager};
    Emulation::Game::GameServerEmulation _gameServerEmulation{*this, *_connectionManager};
    Emulation::INakamaEmulationLayer* _currentEmulationLayer = nullptr;
};

}  // namespace Nakama::Realtime
