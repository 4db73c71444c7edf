#pragma once
#include <string>

#include "backend/storage/Database.h"
#include "engine/network/Tls.h"

namespace backend {

/// What a client must know to play on a server, and what the server proves itself with.
struct Credentials {
    /// The built-in ones, which every client has. They are for a server on loopback, and come without a certificate.
    static Credentials ForLoopback(const std::filesystem::path& content);
    /// A server's own. They are made once and then stored; only another host needs another certificate.
    static Credentials ForFriends(Database& database, const std::string& host);

    /// What the signatures of requests and answers begin with.
    std::string salt;
    /// What the room server asks for at a login.
    std::string serverKey;
    std::string certificate;
    std::optional<engine::TlsContext> tls;
};

}  // namespace backend
