#pragma once
#include <optional>

#include "backend/storage/Database.h"

namespace backend {

/// Each player's latest answers, for requests that are tried again because their answer was lost.
class Answers {
public:
    explicit Answers(Database& database);

    /// `request` is a text that only the tries of one request share. It is kept as a digest.
    std::optional<std::string> Find(std::int64_t playerId, std::string_view request);
    void Keep(std::int64_t playerId, std::string_view request, std::string_view answer);

private:
    Database& _database;
};

}  // namespace backend
