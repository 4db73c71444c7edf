#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "backend/storage/Database.h"

namespace backend {

/// Who visits the web pages. The game opens a page with a key, which begins a visit. Each further request needs two
/// secrets: the visit's id is part of the page's address, which players show to others, and the browser's cookie also
/// reaches other servers on the same host. Neither of them is worth anything alone.
class PageVisits {
public:
    /// The session in which the player has opened the page.
    struct Session {
        std::int64_t playerId = 0;
        std::string token;
    };

    /// The table is temporary, so no session's token gets into the server's file.
    static void SetUp(Database& database);
    PageVisits(Database& database, std::int64_t unixTime) : _database(database), _unixTime(unixTime) {}

    /// The key works once, and for a minute.
    std::string MakeKey(const Session& session);
    /// The new visit's id; none if the key is not valid. Other users of the player's machine may read the key there and
    /// be faster, so its second use also ends the visit that the first one has begun.
    std::optional<std::string> Begin(std::string_view key, std::string_view browser);
    std::optional<Session> Find(std::string_view id, std::string_view browser);

private:
    Database& _database;
    std::int64_t _unixTime;
};

}  // namespace backend
