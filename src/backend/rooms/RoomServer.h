#pragma once
#include <atomic>
#include <mutex>

#include "backend/Traffic.h"
#include "backend/http/HttpServer.h"
#include "backend/rooms/ConnectionFaults.h"
#include "backend/rooms/ServerLimits.h"
#include "engine/core/Object.h"
#include "engine/crypto/Digest.h"
#include "realtime/rooms/RoomRules.h"

namespace realtime {
class WebSocket;
}

namespace backend {

class RoomRelay;

/// The server of the realtime service. An HTTP server answers the health check and the login, and opens the sockets.
/// Sockets and rooms have no thread of their own: the frame loop polls them or, without one, the owner calls `Poll`.
/// All methods are for that thread only.
class RoomServer : public Traffic {
public:
    static constexpr std::string_view REGION = "local";
    /// Returns whether the game server has issued this session token to this user.
    using UserCheck = std::function<bool(const std::string& userId, const std::string& sessionToken)>;

    /// Throws when the port is taken.
    RoomServer(const Listening& listening, std::string serverKey, UserCheck isGenuine, const ServerLimits& limits = {},
               realtime::RoomRules rules = {});
    /// Closes every socket.
    ~RoomServer();

    const std::string& Address() const { return _http.Address(); }
    int Port() const { return _http.Port(); }
    /// Advances the server's clock, and serves the sockets without blocking.
    void Poll(double seconds);

    std::size_t SocketCount() const { return _socketCount; }
    std::size_t RoomCount() const;
    /// A connection is known by its user once it has asked for a room. Both throw if there is none.
    ConnectionFaults& FaultsOf(const std::string& userId);
    ConnectionFaults& FaultsOfNewest() { return FaultsOf(""); }
    /// Moves the time that clients fetch, forwards or back.
    void JumpClock(double seconds);

private:
    void Respond(Exchange& exchange, const Fault& fault);
    int LogIn(Exchange& exchange);
    int AdmitSocket(Exchange& exchange);
    void OpenSocket(engine::TcpStream stream, const engine::HttpHeaders& request);
    void TakeArrivals();

    const std::string _serverKey;
    /// What a login gives to whoever knows the key, and each socket must bring. The next start has another.
    const std::string _token = engine::RandomSecretHex(24);
    const ServerLimits _limits;
    const engine::Life _life = engine::Life::Begin();
    std::mutex _arrivalsMutex;
    std::vector<std::unique_ptr<realtime::WebSocket>> _arrivals;
    std::atomic<std::size_t> _socketCount = 0;
    std::unique_ptr<RoomRelay> _relay;
    HttpServer _http;  // the last: its threads end before what they use
};

}  // namespace backend
