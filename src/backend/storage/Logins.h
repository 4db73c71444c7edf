#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "backend/storage/Database.h"

namespace backend {

/// What a player logs in with on another device. Address and hash are empty until they are set.
struct Login {
    std::int64_t playerId = 0;
    std::string email{}, passwordHash{};
    std::int64_t wrongPasswords = 0;  ///< since the last right one, or since the last lock
    std::int64_t lockedAt = 0;        ///< Unix seconds

    bool IsComplete() const { return !email.empty() && !passwordHash.empty(); }
};

/// The table of e-mail addresses and password hashes. Addresses are kept and compared without letter case.
class Logins {
public:
    explicit Logins(Database& database);

    /// An empty one for a player who has set nothing.
    Login Of(std::int64_t playerId);
    std::optional<Login> FindByEmail(std::string_view email);
    void Store(const Login& login);

private:
    Database& _database;
};

}  // namespace backend
