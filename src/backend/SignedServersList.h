#pragma once
#include <cstdint>
#include <string>

#include "backend/storage/Database.h"
#include "engine/crypto/Ecdsa.h"
#include "engine/data/Json.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace backend {

/// The document that tells clients where this server is, signed with a key that the server makes at its first start.
class SignedServersList {
public:
    static constexpr std::string_view PATH = "/servers.json";
    static constexpr std::string_view SERVER_ID = "local";
    /// Clients show the name "Local" as "This device", and any other as it is.
    static constexpr std::string_view NAME_ON_LOOPBACK = "Local";

    /// The members of `realtime` go into the list, too.
    SignedServersList(Database& database, const std::string& name, const std::string& address,
                      const engine::Json& realtime, std::int64_t unixTime);

    engine::JsonWebKey PublicKey() const { return _key.PublicKey(); }
    const std::string& Text() const { return _text; }
    /// The list, or 304 for a client that has this very list.
    engine::HttpResponse Answer(const engine::HttpRequest& request) const;
    /// What goes into "X-SIGNATURE" for a list.
    std::string SignatureOf(std::string_view list) const;

private:
    engine::SigningKey _key;
    std::string _text;
    std::int64_t _modifiedAt;
};

}  // namespace backend
