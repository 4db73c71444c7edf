#pragma once
#include "engine/Engine.h"
#include "realtime/ConnectionProtocol.h"
#include "realtime/NakamaSettings.h"
#include "realtime/RegionHandler.h"

namespace realtime {

NAMED_ENUM(ClientState, int, PeerCreated, ConnectingToNameServer, ConnectedToNameServer, Disconnecting, Disconnected);
NAMED_ENUM(DisconnectCause, int, ByClient, UnknownHost, Timeout, Refused);
NAMED_ENUM(AuthMode, int, Plain = 0, OnceOverSecureWebSocket = 2);
/// Who carries the battles: the hosted service, or the open-source game server.
NAMED_ENUM(Backend, int, Hosted = 0, OpenSource = 1);

/// Which application this is to the realtime service, and where that is found.
struct AppSettings {
    std::string appId;
    std::string appVersion;
    std::string nameServer;   ///< as "udp://host:port"
    std::string fixedRegion;  ///< empty: every region is considered
    ConnectionProtocol protocol = ConnectionProtocol::Udp;
    bool runsInBackground = false;
    float keepAliveInBackground = 60;  ///< seconds
};

/// The game's connection to the realtime service. Its events come in the frame loop, never inside a call.
class Client : public engine::Service {
public:
    explicit Client(AppSettings appSettings) : settings(std::move(appSettings)) {}

    ClientState State() const { return _state; }
    bool IsConnected() const { return _state != ClientState::PeerCreated && _state != ClientState::Disconnected; }

    /// Asks for the regions. False unless the client is disconnected.
    bool ConnectToNameServer() { return Connect(false); }
    /// The same; then it measures the regions and stores the nearest one.
    bool ConnectToBestCloudServer() { return Connect(true); }
    void Disconnect() { Close(DisconnectCause::ByClient); }

    /// The nearest region of the last measurement, also of an earlier run; empty if none is stored.
    static std::string StoredBestRegion();
    static void ResetBestRegion();

    Backend NetworkBackend() const { return _backend; }
    /// While the client is connected, the switch waits for the disconnect.
    void SetNetworkBackend(Backend backend);

    AppSettings settings;
    Nakama::Realtime::NakamaSettings nakamaSettings;

    int roundTripTime = 0;  ///< milliseconds that the service took for its last answer

    // What the next connection uses.
    std::string appId;
    std::string appVersion;
    std::string proxyServerAddress;  ///< stands in for the name server, unless it is empty
    AuthMode authMode = AuthMode::Plain;

    engine::Event<const std::shared_ptr<RegionHandler>&> onRegionListReceived;
    engine::Event<DisconnectCause> onDisconnected;

private:
    using RegionsOrFailure = std::variant<std::shared_ptr<RegionHandler>, DisconnectCause>;

    bool Connect(bool findsBestRegion);
    engine::Flow RunConnection(bool findsBestRegion, engine::CancelToken connection);
    engine::Task<RegionsOrFailure> RequestRegions(engine::CancelToken connection);
    std::vector<Region> WantedRegions(const engine::Json& codes) const;
    engine::Flow Close(DisconnectCause cause);

    ClientState _state = ClientState::PeerCreated;
    Backend _backend = Backend::Hosted;
    Backend _wantedBackend = Backend::Hosted;
    engine::CancelSource _connection;
};

}  // namespace realtime
