#pragma once
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>

#include "backend/Credentials.h"
#include "backend/SignedServersList.h"
#include "backend/Traffic.h"
#include "backend/World.h"
#include "backend/http/HttpServer.h"
#include "backend/paths/Paths.h"
#include "backend/rooms/RoomServer.h"
#include "backend/site/Site.h"
#include "backend/videoads/VideoAdsDouble.h"

namespace backend {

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

    /// "http://127.0.0.1:PORT"
    const std::string& Address() const { return _http.Address(); }
    RoomServer& Rooms() { return _rooms; }
    /// The double of the video provider, on its own port.
    VideoAdsDouble& VideoAds() { return _videoAds; }
    /// The settings with which a client uses this server, to be merged into the client's own.
    engine::Json ClientSettings() const;

    /// Takes the "server" section of a settings file; see World::Configure.
    void Configure(const engine::Json& settings);
    /// Sets the server's date to this many days ahead of the game's clock. Can be called at any time.
    void SetDaysAhead(std::int64_t days) { _world.calendar.SetDaysAhead(days); }
    std::int64_t UnixTime() const { return _world.calendar.UnixTime(); }

    /// Lets the caller read and change the rules and the accounts between two requests.
    void Visit(const std::function<void(World&)>& visitor);
    /// The player's stored profile. Throws for an unknown id.
    engine::Json ProfileOf(std::int64_t playerId);

private:
    engine::Json RealtimeSettings() const;
    bool IsSessionOf(const std::string& userId, const std::string& sessionToken);
    realtime::RoomRules SquadRules();
    void Respond(Exchange& exchange, const Fault& fault);
    engine::HttpResponse Answer(const engine::HttpRequest& request, std::string_view query);
    engine::HttpResponse AnswerBrowser(const engine::HttpRequest& request, std::string_view query);
    void EndWhatIsOver();
    engine::HttpResponse AnswerCall(const engine::HttpRequest& request);
    std::string SignatureOf(const engine::HttpRequest& request, std::string_view answer) const;

    const Paths _paths = AllPaths();
    const Site _site;
    std::mutex _worldMutex;
    World _world;
    const Credentials _credentials;
    const std::string _host;
    RoomServer _rooms;
    std::optional<SignedServersList> _serversList;  // it needs the address
    VideoAdsDouble _videoAds;
    HttpServer _http;  // the last: its threads end before what they use
};

}  // namespace backend
