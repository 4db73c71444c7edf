#pragma once
#include <optional>
#include <string>

#include "engine/network/Tls.h"

namespace backend {

class Database;

/// The secrets that a server shares with its clients, and its TLS certificate.
struct Credentials {
    /// For a server on loopback, without a certificate. It has secrets, too: other users of the machine reach it, and
    /// so do web pages that the player's browser shows.
    static Credentials ForLoopback(Database& database);
    /// Secrets of this server alone. They are generated once and then stored; a new host name gets a new certificate.
    static Credentials ForFriends(Database& database, const std::string& host);

    /// Hashed before the text of a request or an answer, to sign it.
    std::string salt;
    /// The key that a client must send to log in to the room server.
    std::string serverKey;
    std::string certificate;
    std::optional<engine::TlsContext> tls;
};

}  // namespace backend
