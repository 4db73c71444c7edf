#pragma once
#include <optional>

#include "backend/storage/Database.h"
#include "engine/data/Json.h"

namespace backend {

/// One player's part in one battle.
struct Battle {
    /// A figure of the tally; 0 until something is added to it.
    std::int64_t Count(std::string_view figure) const { return tally[figure].IntegerOr(0); }
    void Add(const std::string& figure, std::int64_t amount = 1) { tally.Set(figure, Count(figure) + amount); }

    std::int64_t id = 0;
    std::int64_t playerId = 0;
    engine::Json tally;  ///< figures by name, from the battle's start and the accepted records
    bool isSettled = false;
    engine::Json result{};  ///< the answer to the end record; null for a battle that had none
};

/// The table of battles. It keeps each player's latest ones.
class Battles {
public:
    explicit Battles(Database& database);

    std::optional<Battle> Find(std::int64_t id, std::int64_t playerId);
    /// Those that are not settled yet.
    std::vector<Battle> OpenOf(std::int64_t playerId);

    Battle Create(std::int64_t playerId, engine::Json tally);
    void Store(const Battle& battle);

private:
    Database& _database;
};

}  // namespace backend
