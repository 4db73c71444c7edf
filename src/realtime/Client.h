#pragma once
#include "realtime/ClientCallbacks.h"
#include "realtime/ConnectionProtocol.h"
#include "realtime/LocalPlayer.h"
#include "realtime/NakamaSettings.h"
#include "realtime/Peer.h"
#include "realtime/RegionHandler.h"
#include "realtime/Room.h"
#include "realtime/SharedClock.h"
#include "realtime/Ticks.h"

namespace realtime {

NAMED_ENUM(AuthMode, int, Plain = 0, OnceOverSecureWebSocket = 2);

/// How the game identifies itself to the realtime service, and how it connects.
struct AppSettings {
    std::string appId;
    std::string appVersion;
    std::string fixedRegion;  ///< empty: every region is considered
    ConnectionProtocol protocol = ConnectionProtocol::Udp;
    bool runsInBackground = false;
    float keepAliveInBackground = 60;  ///< seconds
};

/// The receivers of an event.
struct RaiseEventOptions {
    Receivers receivers = Receivers::Others;
    std::vector<int> targetActors;  ///< if not empty, only they get the event, and `receivers` is ignored
};

/// The game's connection to the realtime service. An operation returns false when it cannot be sent in the present
/// state; its outcome comes as a callback.
class Client : public engine::Service, public ClientCallbacks, public PeerListener {
public:
    explicit Client(AppSettings appSettings = {});
    ~Client() override;

    // ---- the connection
    ClientState State() const { return _state; }
    ServerKind Server() const { return _server; }
    bool IsConnected() const { return _state != ClientState::PeerCreated && _state != ClientState::Disconnected; }
    /// Whether the client can send operations: it is connected, and not in the middle of a switch to another
    /// server.
    bool IsConnectedAndReady() const;
    /// The region of this connection; empty until it is chosen.
    const std::string& CloudRegion() const { return _cloudRegion; }

    /// Connects to the master server of the fixed region, or else of the nearest. False unless the client is
    /// disconnected.
    virtual bool ConnectUsingSettings();
    /// Fetches the list of regions, and connects to none.
    bool ConnectToNameServer() { return Connect(Goal::Regions); }
    /// Fetches the list of regions, measures their pings and stores the nearest one.
    bool ConnectToBestCloudServer() { return Connect(Goal::BestRegion); }
    /// Connects to the last region and enters the last room again. After a failure the client is disconnected.
    virtual bool ReconnectAndRejoin();
    void Disconnect();
    /// Sends the queued operations now, ahead of the next send tick.
    void SendAllOutgoingCommands();

    /// The nearest region of the last measurement, also of an earlier run; empty if none is stored.
    static std::string StoredBestRegion();
    static void ResetBestRegion();

    Backend NetworkBackend() const { return _backend; }
    /// While the client is connected, the switch waits for the disconnect.
    void SetNetworkBackend(Backend backend);
    /// Sets the peer that carries the connections of a back end. Without a peer, connecting to that back end fails.
    void SetPeer(Backend backend, std::unique_ptr<Peer> peer);

    bool OfflineMode() const { return _offlinePeer && _peer == _offlinePeer.get(); }
    /// Going offline connects at once to a master server inside the process. Every switch ends the open connection.
    void SetOfflineMode(bool isOffline);

    // ---- the clock
    /// The seconds that all clients of a server share; 0 until they have been fetched for the first time.
    double Time() const { return _clock.Now(); }
    void FetchServerTimestamp();

    // ---- the lobby and the choice of a room
    bool InLobby() const { return _state == ClientState::JoinedLobby; }
    bool JoinLobby();
    bool LeaveLobby();
    /// With an empty name, the server chooses one. A place is reserved for each expected user.
    bool CreateRoom(const std::string& name, const RoomOptions& options = {},
                    const std::vector<std::string>& expectedUsers = {});
    bool JoinRoom(const std::string& name, const std::vector<std::string>& expectedUsers = {});
    bool JoinOrCreateRoom(const std::string& name, const RoomOptions& options = {},
                          const std::vector<std::string>& expectedUsers = {});
    /// Joins any visible room that has a place and these listed properties.
    bool JoinRandomRoom(const Table& expectedProperties = {});
    /// Returns to the master server.
    bool LeaveRoom();

    // ---- in a room
    bool InRoom() const { return _state == ClientState::Joined; }
    /// None outside a room.
    engine::Ref<Room> CurrentRoom() const;
    realtime::LocalPlayer& LocalPlayer() const { return *_localPlayer; }
    engine::Ref<Player> MasterClient() const;
    bool IsMasterClient() const { return _localPlayer->IsMasterClient(); }
    /// The seconds since the server was last heard, which answers each second in a room.
    double Silence() const { return _peer ? _peer->Silence() : 0; }
    /// The line is interrupted: what is sent now would arrive seconds later.
    bool IsInterrupted() const { return _peer && _peer->IsInterrupted(); }
    /// False for a reserved code, too.
    bool RaiseEvent(std::uint8_t code, Value content, const RaiseEventOptions& options = {});
    /// Sends a record of `wire/ObjectEvents.h`. The game goes through NetworkObjects and NetworkView instead.
    bool RaiseObjectEvent(std::uint8_t code, Value content, const RaiseEventOptions& options = {},
                          bool isBuffered = false);
    /// Sends the content of `StreamUpdates` to the others. It is only borrowed, so that its memory can be used again.
    bool RaiseStreams(Array& content);
    /// Makes the server close another player's connection. Only the master client may do that.
    bool CloseConnection(const Player& player);

    // ---- what the peer reports
    void OnStatusChanged(StatusCode status) override;
    void OnOperationResponse(OperationResponse response) override;
    void OnEvent(EventData event) override;

    AppSettings settings;
    ::Nakama::Realtime::NakamaSettings nakamaSettings;

    int roundTripTime = 0;  ///< milliseconds that the service took for its last answer

    // What the next connection uses.
    std::string appId;
    std::string appVersion;
    std::string nameServerHost = "nameserver";
    std::string proxyServerAddress;
    AuthMode authMode = AuthMode::Plain;
    /// Gives the game server's session token, which proves the local player's user id at a room entry.
    std::function<std::string()> sessionToken;

protected:
    /// The room that ReconnectAndRejoin would enter; empty if there has been none.
    const std::string& LastRoomName() const { return _lastRoomName; }

private:
    friend class Room;

    /// The step after which a connection is complete.
    enum class Goal { Regions, BestRegion, Master, LastRoom };

    void OnFrame();
    void FollowServer();
    /// Runs the action in the next dispatch, or later in the one that is running.
    void Post(std::function<void()> action) { _posted.push_back(std::move(action)); }
    void RunPosted();

    bool Connect(Goal goal);
    void Dial(ServerKind server, ClientState state, const std::string& address);
    void MoveOn(ClientState disconnectingState);
    void OnServerReached();
    void OnServerLeft();
    void Authenticate();
    void OnAuthenticated(const OperationResponse& response);
    void OnRegionsListed(const OperationResponse& response);
    engine::Flow ChooseRegion(std::shared_ptr<RegionHandler> handler, engine::CancelToken connection);
    void EnterRegion(std::string region);
    void OnMasterReached();
    void EndConnection(DisconnectCause cause);

    bool IsAtMaster() const;
    void OnLobbyAnswer(const OperationResponse& response);
    void OnRoomList(const EventData& event);
    bool AskForRoom(std::uint8_t code, Parameters request);
    void OnRoomChosen(const OperationResponse& response);
    void EnterRoom();
    void OnRoomEntered(const OperationResponse& response);
    void ReportRefusal(const OperationResponse& response);
    /// False if there was none.
    bool CloseRoom();
    Parameters WithSessionToken(Parameters request) const;
    bool SendEvent(std::uint8_t code, Value content, const RaiseEventOptions& options, bool isBuffered);

    OperationRequest _streamRequest{operation::RAISE_EVENT, {{parameter::EVENT_CODE, event::STREAMS}}};
    ClientState _state = ClientState::PeerCreated;
    ServerKind _server = ServerKind::NameServer;
    Goal _goal = Goal::Regions;
    Backend _backend = Backend::Hosted;
    Backend _wantedBackend = Backend::Hosted;
    std::map<Backend, std::unique_ptr<Peer>> _peers;
    std::unique_ptr<Peer> _offlinePeer;
    Peer* _peer = nullptr;  ///< that of the open connection
    engine::CancelSource _connection;
    std::string _cloudRegion, _masterAddress, _gameServerAddress;
    std::vector<std::function<void()>> _posted;

    SharedClock _clock;
    Ticks _sendTicks;
    double _nextClockFetch = 0;

    engine::Owned<realtime::LocalPlayer> _localPlayer;
    engine::Owned<Room> _room;
    std::uint8_t _entryOperation = 0;
    std::string _chosenRoomName, _lastRoomName;
    std::optional<OperationResponse> _refusalAtGameServer;  ///< reported once the client is back at the master
};

}  // namespace realtime
