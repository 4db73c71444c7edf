#include "backend/Credentials.h"

#include "backend/networks/NetworkUsers.h"
#include "engine/crypto/Certificate.h"
#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {
constexpr std::size_t SECRET_BYTES = 24;

/// The host empties the table to lock somebody out. That one has a session, too, with which he could still open the web
/// pages, and one at the networks' double.
void SetUp(Database& database) {
    database.Run("CREATE TABLE IF NOT EXISTS credentials (name TEXT PRIMARY KEY, value TEXT NOT NULL)");
    if (!database.Run("SELECT 1 FROM credentials").empty()) return;
    database.Run("UPDATE devices SET token = NULL");
    NetworkUsers::EndSessions(database);
}

/// The value that is stored under the name. If there is none, the new one is stored first.
std::string Keep(Database& database, const std::string& name, const std::string& newValue) {
    database.Run("INSERT OR IGNORE INTO credentials VALUES (?, ?)", {name, newValue});
    return database.Run("SELECT value FROM credentials WHERE name = ?", {name}).at(0).Text(0);
}
}  // namespace

Credentials Credentials::ForLoopback(Database& database) {
    SetUp(database);
    return {.salt = Keep(database, "salt at home", RandomSecretHex(SECRET_BYTES)),
            .serverKey = Keep(database, "serverKey at home", RandomSecretHex(SECRET_BYTES))};
}

Credentials Credentials::ForFriends(Database& database, const std::string& host) {
    SetUp(database);
    const std::string key = Keep(database, "privateKey", SigningKey::Generate().Pem());
    const std::string certificate =
        Keep(database, "certificate " + host, MakeCertificate(SigningKey::FromPem(key), host));
    return {.salt = Keep(database, "salt", RandomSecretHex(SECRET_BYTES)),
            .serverKey = Keep(database, "serverKey", RandomSecretHex(SECRET_BYTES)),
            .certificate = certificate,
            .tls = TlsContext::ForServer(certificate, key)};
}

}  // namespace backend
