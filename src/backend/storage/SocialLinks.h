#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// A user of a social network. The network is named as in a player's record: "vkontakte", "odnoklassniki", "mail".
struct SocialId {
    std::string network, userId;
};

/// The table of which account holds which social id. An account holds at most one on each network.
class SocialLinks {
public:
    explicit SocialLinks(Database& database);

    std::optional<std::int64_t> FindHolder(const SocialId& id);
    std::vector<SocialId> Of(std::int64_t playerId);
    /// Replaces the player's former id on that network.
    void Link(std::int64_t playerId, const SocialId& id);

private:
    Database& _database;
};

}  // namespace backend
