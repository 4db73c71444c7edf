/*
 * Builds the servers list once at construction and answers requests from memory. One database row
 * keeps the signing key, the last text and its date across restarts. The members' order matters:
 * loading the key creates the table and its row, which Publish then updates with the finished
 * text.
 */
#include "backend/SignedServersList.h"

#include "engine/crypto/Base64.h"
#include "engine/network/HttpDate.h"

namespace backend {

using namespace engine;

namespace {

SigningKey LoadOrMakeKey(Database& database) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS serversList ("
        "id INTEGER PRIMARY KEY, signingKey TEXT NOT NULL, text TEXT NOT NULL, modifiedAt INTEGER NOT NULL)");
    // A new key is generated at each start but dropped if row 1 exists, so the first key stays and
    // clients can go on checking signatures with it.
    database.Run("INSERT OR IGNORE INTO serversList VALUES (1, ?, '', 0)", {SigningKey::Generate().Pem()});
    return SigningKey::FromPem(database.Run("SELECT signingKey FROM serversList").at(0).Text(0));
}

std::string ListOf(const std::string& name, const std::string& address, const Json& realtime) {
    const Json server = Json::Object({{"id", SignedServersList::SERVER_ID},
                                      {"name", name},
                                      {"endpointHttps", address},
                                      {"attributes", Json::Object({{"isDebug", false}})}});
    Json list = Json::Object({{"profileServerList", Json::Array({server})}});
    list.Merge(realtime);
    return list.ToText();
}

/// Since when the list is this one. Two different lists never share a second, however quickly the server restarts.
std::int64_t Publish(Database& database, const std::string& text, std::int64_t unixTime) {
    // An unchanged text matches no row and keeps its date. If a list dated 1000 changes at 1000,
    // the new one is dated 1001; at 1500 it is dated 1500. HTTP dates have whole seconds, so equal
    // dates would hide the change.
    database.Run("UPDATE serversList SET text = ?1, modifiedAt = max(?2, modifiedAt + 1) WHERE text <> ?1",
                 {text, unixTime});
    return database.Run("SELECT modifiedAt FROM serversList").at(0).Number(0);
}

}  // namespace

SignedServersList::SignedServersList(Database& database, const std::string& name, const std::string& address,
                                     const Json& realtime, std::int64_t unixTime)
    : _key(LoadOrMakeKey(database)),
      _text(ListOf(name, address, realtime)),
      _modifiedAt(Publish(database, _text, unixTime)) {}

HttpResponse SignedServersList::Answer(const HttpRequest& request) const {
    // Only the exact date counts as unchanged; an earlier or a later one gets the full list.
    const bool isUnchanged = ParseHttpDate(request.headers.Find("If-Modified-Since").value_or("")) == _modifiedAt;
    HttpResponse response;
    response.status = isUnchanged ? HttpStatus::NOT_MODIFIED : HttpStatus::OK;
    response.headers.Set("Last-Modified", FormatHttpDate(_modifiedAt));
    if (!isUnchanged) response.body = _text;
    return response;
}

// Signs the bytes that are passed, not the stored text, so these must be exactly what the client
// receives.
std::string SignedServersList::SignatureOf(std::string_view list) const { return EncodeBase64(_key.Sign(list)); }

}  // namespace backend
