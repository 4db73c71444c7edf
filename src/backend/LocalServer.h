#pragma once
#include <atomic>
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "backend/Traffic.h"
#include "engine/data/Json.h"
#include "engine/network/HttpResponse.h"

namespace backend {

struct Credentials;
class HttpServer;
class RoomAccess;
class RoomServer;
class SignedServersList;
class World;

/// Where the game server and its room server listen. A port of 0 is any free one.
struct ServerPlace {
    int port = 0;
    int roomsPort = 0;
    /// The name or address by which friends reach both, over TLS. Without one they listen on loopback.
    std::string host;
};

/// The game server for offline play, for friends and for tests, with its room server. It answers on threads of its
/// own while it exists.
class LocalServer : public Traffic {
public:
    /// Accounts and the signing key are stored in the data folder's "server". `settings` and `daysAhead` work as in
    /// Configure and SetDaysAhead, from the first request on. The settings' "rooms" (see ServerLimits) are read only
    /// here.
    explicit LocalServer(const std::filesystem::path& dataFolder, const ServerPlace& place = {},
                         const engine::Json& settings = {}, std::int64_t daysAhead = 0);
    ~LocalServer();

    /// "http://127.0.0.1:PORT"
    const std::string& Address() const;
    RoomServer& Rooms() { return *_rooms; }
    /// The settings with which a client uses this server, to be merged into the client's own.
    engine::Json ClientSettings() const;

    /// Takes the "server" section of a settings file; see World::Configure.
    void Configure(const engine::Json& settings);
    /// Sets the server's date to this many days ahead of the game's clock. Can be called at any time.
    void SetDaysAhead(std::int64_t days);
    std::int64_t UnixTime() const;

    /// Lets the caller read and change the rules and the accounts between two requests.
    void Visit(const std::function<void(World&)>& visitor);
    /// The player's stored profile. Throws for an unknown id.
    engine::Json ProfileOf(std::int64_t playerId);

private:
    using Clock = std::chrono::steady_clock;

    engine::Json RealtimeSettings() const;
    void Respond(Exchange& exchange, const Fault& fault);
    engine::HttpResponse Answer(const engine::HttpRequest& request, std::string_view query);
    engine::HttpResponse AnswerBrowser(const engine::HttpRequest& request, std::string_view query);
    void EndWhatIsOver();
    engine::HttpResponse AnswerCall(const engine::HttpRequest& request);
    std::string SignatureOf(const engine::HttpRequest& request, std::string_view answer) const;

    // Behind pointers, so that a change of the server's insides does not rebuild all that starts one.
    std::mutex _worldMutex;
    std::atomic<Clock::time_point> _nextEnding{};  ///< after a failure, which would otherwise repeat at each request
    std::int64_t _platoonsEndedAt = 0;
    const std::unique_ptr<World> _world;
    const std::unique_ptr<const Credentials> _credentials;
    const std::string _host;
    const std::unique_ptr<RoomAccess> _roomAccess;
    const std::unique_ptr<RoomServer> _rooms;
    std::unique_ptr<const SignedServersList> _serversList;  // it needs the address
    const std::unique_ptr<HttpServer> _http;                // the last: its threads end before what they use
};

}  // namespace backend
