#pragma once
#include "backend/rooms/RoomServer.h"
#include "backend/storage/Database.h"
#include "realtime/NakamaSettings.h"
#include "support/Game.h"

/// A game server besides the game's own, with accounts of its own.
struct OtherServer : private TempFolder, backend::LocalServer {
    OtherServer() : LocalServer(path) { KeepRequests(); }
    /// It signs its answers as that server does, whose place it takes.
    explicit OtherServer(const LocalServer& twin) : LocalServer((ShareSalt(twin), path)) { KeepRequests(); }

private:
    void ShareSalt(const LocalServer& twin) const {
        std::filesystem::create_directory(path / "server");
        backend::Database database(path / "server/server.sqlite");
        database.Run("CREATE TABLE credentials (name TEXT PRIMARY KEY, value TEXT NOT NULL)");
        database.Run("INSERT INTO credentials VALUES ('salt at home', ?)",
                     {twin.ClientSettings()["requests"]["salt"].AsString()});
    }
};

/// Regions with room servers of their own, whose health checks take so many seconds.
class OtherRegions {
public:
    OtherRegions(std::initializer_list<std::pair<std::string, double>> delays) {
        for (const auto& [id, seconds] : delays) {
            backend::RoomServer& rooms = _servers.emplace_back().Rooms();
            rooms.Script("/healthcheck", backend::Fault::Delay(seconds));
            all.push_back({id, {"127.0.0.1", rooms.Port()}});
        }
    }
    backend::RoomServer& operator[](std::size_t index) { return _servers.at(index).Rooms(); }

    std::vector<::Nakama::Realtime::NakamaRegion> all;

private:
    std::deque<OtherServer> _servers;
};

/// Nothing listens there.
inline const std::string DEAD_ADDRESS = "http://127.0.0.1:1";

/// A server as a servers list names it; its name is its id.
inline engine::Json ServerEntry(const std::string& id, const std::string& address, std::string_view more = "{}") {
    auto entry = engine::Json::Object({{"id", id}, {"name", id}, {"endpointHttps", address}});
    entry.Merge(engine::Json::Parse(more));
    return entry;
}

inline void LayOver(Stage& stage, const std::string& section, const engine::Json& settings) {
    stage.settings.LayOver(engine::Json::Object({{section, settings}}));
}

/// The game knows these servers, and downloads no list.
inline void ListOnly(Game& game, engine::Json::List servers) {
    LayOver(game, "serversList",
            engine::Json::Object({{"profileServerList", engine::Json::Array(std::move(servers))},
                                  {"commandServerListUris", engine::Json::Array()}}));
}

/// The player's country has these proxies.
inline void OfferProxies(Game& game, const engine::Json& proxies) {
    LayOver(game, "device", engine::Json::Object({{"simCountry", "ru"}}));
    LayOver(game, "proxy", engine::Json::Object({{"proxyConfig", engine::Json::Object({{"RU", proxies}})}}));
}
