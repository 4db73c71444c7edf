#pragma once
#include <filesystem>
#include <optional>
#include <string>

#include "engine/network/Tls.h"

namespace backend {

class Database;

/// The secrets that a server shares with its clients, and its TLS certificate.
struct Credentials {
    /// The built-in secrets, which every client has, without a certificate: for a server on loopback.
    static Credentials ForLoopback(const std::filesystem::path& content);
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
