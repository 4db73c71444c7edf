#pragma once
#include <optional>

#include "backend/storage/Database.h"

namespace backend {

/// The purchases whose goods were given, kept for good so that none is paid out twice. Of a token it keeps a digest.
class Payments {
public:
    explicit Payments(Database& database);

    /// The player who got the goods for this token; none for a new token.
    std::optional<std::int64_t> FindPayer(std::string_view token);
    bool HasPaid(std::int64_t playerId);
    /// When the player paid last, as a Unix time; 0 for one who has never paid.
    std::int64_t LastPaidAt(std::int64_t playerId);
    void Keep(std::string_view token, std::int64_t playerId, std::string_view productId, std::int64_t paidAt);

private:
    Database& _database;
};

}  // namespace backend
